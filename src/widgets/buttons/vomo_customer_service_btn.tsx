import { ConfigApi } from '#/services/api/config_api'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoSimpleDarkTextButton } from './vomo_simple_dark_text_button'

/**
 * Button that closes the dialog around it and opens the customer service page. If the server has no address for that
 * page, the dialog only closes.
 */
export function VomoCustomerServiceBtn({ close }: { close: () => void }) {
  const open = async () => {
    const address = await ConfigApi.getConfigId('customer_service_url').catch(() => '')
    if (address) LinkHandle.openUrl(address)
    close()
  }
  return (
    <VomoSimpleDarkTextButton
      className="flex h-48 w-247 items-center justify-center gap-4 rounded-w-24 bg-main-deep font-medium text-white sp-14"
      onClick={open}
    >
      <AssetGenImage src="assets/images/ic_customer_service.webp" className="size-28" />
      {tr('Customer service')}
    </VomoSimpleDarkTextButton>
  )
}
