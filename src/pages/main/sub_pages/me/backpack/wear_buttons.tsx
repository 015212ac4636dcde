import type { DressUpType } from '#/model/me/dress_up_type'
import { useChosen } from '#/pages/main/sub_pages/me/store/use_chosen'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { act } from '#/services/actions'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { isWorn, meBackPackDataProvider } from './me_back_pack_data'

/** Lowest VIP level at which users can send items from their backpack to others. */
const LEVEL_TO_SEND = 5

interface Props {
  type: DressUpType
  chosen: number | undefined
  onDone: () => void
}

/**
 * Button to wear the chosen item or take it off. From VIP level 5 on, there is also a button to send it to any user.
 */
export function WearButtons({ type, chosen, onDone }: Props) {
  const props = meBackPackDataProvider(type)
  const prop = useChosen(props, chosen)
  const vipLevel = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.vipLevel ?? 0
  if (!prop) return null

  const wear = async () => {
    if (await act(`wear ${type}`, [prop], (prop) => props.wear(prop))) onDone()
  }
  const send = () =>
    void VomoSendFriendDialog.show({
      title: tr('Send Dress'),
      notice: () => <p className="px-4 text-center text-white/60 sp-14">{prop.name}</p>,
      async send({ uid }) {
        const isSent = await act(`send_prop ${prop.id}`, [uid, prop.id], (...gift) => props.sendBackpack(...gift), {
          done: tr('Success'),
        })
        onDone()
        return isSent
      },
    })
  return (
    <div className="flex shrink-0 gap-16 px-24 pt-12 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
      {vipLevel >= LEVEL_TO_SEND && (
        <VomoGoldButton className="flex w-auto grow basis-0 items-center justify-center gap-5" onClick={send}>
          <AssetGenImage src="assets/images/ic_vip.webp" className="size-20" />
          {tr('Send')}
        </VomoGoldButton>
      )}
      <VomoGoldButton className={`w-auto grow basis-0 ${isWorn(prop) ? 'opacity-60' : ''}`} onClick={wear}>
        {isWorn(prop) ? tr('Wearing') : tr('Wear')}
      </VomoGoldButton>
    </div>
  )
}
