import { hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'

/** In place of a list that can't be had. */
export function VomoFailedWidget({ onRetry }: { onRetry: () => void }) {
  const hasNetwork = useWatch(hasNetworkProvider())
  return (
    <div className="flex flex-col items-center gap-20 pt-173">
      <AssetGenImage
        src={hasNetwork ? 'assets/images/app_data_empty.webp' : 'assets/images/app_network_error.webp'}
        className="h-121 w-204 object-cover"
      />
      <p className="px-24 text-center opacity-60 sp-14">{tr('Network abnormality, please try again later')}</p>
      <VomoEmberButton className="h-40 w-157" onClick={onRetry}>
        {hasNetwork ? tr('refresh') : tr('reconnect')}
      </VomoEmberButton>
    </div>
  )
}
