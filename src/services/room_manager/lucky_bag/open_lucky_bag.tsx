import { useState } from 'react'
import type { AssetAnimation } from '#/gen/assets'
import type { LuckyBagModel, LuckyBagResult } from '#/model/room/lucky'
import { type Close, type OpenDialog, overlay } from '#/overlay/overlay'
import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { showLuckyBagResult } from './lucky_bag_result_dialog'

/** Milliseconds from the server's response until the dialog with the user's prize opens. */
const RESULT_DELAY = 1750
/** Milliseconds from the server's response until the dialog with the bag closes. Its animation has ended then. */
const CLOSE_DELAY = 3000

/**
 * Shows a dialog in which the user can open a lucky bag. Resolves when they have closed it or, if they have opened the
 * bag, the dialog with their prize.
 */
export const openLuckyBag = (bag: LuckyBagModel): OpenDialog<unknown> =>
  overlay.show((close) => <VomoLuckyBagOpenDialog bag={bag} close={close} />, {
    tag: 'LuckyBagOpenDialog',
    label: tr('Lucky Box'),
    permanent: true,
  })

const inWords = ({ count }: LuckyBagResult) =>
  count > 0 ? `${tr('You got')} ${count} ${tr('Coins')}` : tr('Keep trying, luck will come next time!')

function VomoLuckyBagOpenDialog({ bag, close }: { bag: LuckyBagModel; close: Close<unknown> }) {
  const [isOpened, setOpened] = useState(false)
  const [result, setResult] = useState<LuckyBagResult>()

  const show = async (answer: LuckyBagResult) => {
    setResult(answer)
    await wait(RESULT_DELAY)
    const told = showLuckyBagResult(answer.count)
    await wait(CLOSE_DELAY - RESULT_DELAY)
    close(told)
  }
  const open = async () => {
    setOpened(true)
    let isShown = false
    const next = (answer: LuckyBagResult) => {
      isShown = true
      void show(answer)
    }
    await act(`lucky_bag ${bag.id}`, [bag.id], RoomApi.luckyBagGrab, { done: inWords, next })
    meWallerDataProvider.existing()?.refresh()
    if (!isShown) close()
  }

  const outcome: AssetAnimation | undefined =
    result && (result.count > 0 ? 'assets/animations/lucky_bag_winning.mp4' : 'assets/animations/lucky_bag_losing.mp4')
  return (
    <div className="relative flex h-[100cqh] w-[100cqw] flex-col items-center justify-center text-white">
      <VomoEffectPlayer src="assets/animations/bg_lucky_bag_open.mp4" loop fit="cover" className="absolute inset-0">
        <div className="size-full bg-linear-to-b from-[#a1341a] to-[#3a1208]" />
      </VomoEffectPlayer>
      <VomoEffectPlayer src={outcome} loop fit="cover" className="absolute inset-0">
        <VomoEffectPlayer src="assets/animations/lucky_bag_chest.mp4" loop fit="cover" className="absolute inset-0">
          <AssetGenImage src="assets/images/ic_lucky_bag.webp" className="absolute inset-0 m-auto size-200" />
        </VomoEffectPlayer>
      </VomoEffectPlayer>
      <VomoAvatarWidget
        avatar={bag.avatar}
        gender={bag.gender}
        frame={{ icon: bag.staticAvatarFrameUrl, animationUrl: bag.waveEffectUrl }}
        size={60}
      />
      <p dir="auto" className="relative mt-8 h-20 max-w-240 truncate font-semibold sp-14">
        {bag.nickName}
      </p>
      <p className="relative sp-14">{tr('Send you a Lucky Box')}</p>
      <VomoPictureButton
        picture="assets/images/btn_lucky_open.webp"
        disabled={isOpened}
        className="mt-216 h-48 w-151 text-[#8e2c17] transition-opacity disabled:opacity-0 sp-16"
        onClick={open}
      >
        {tr('Open')}
      </VomoPictureButton>
      <VomoIconButton
        icon="assets/images/ic_pk_result_close.webp"
        label={tr('Close')}
        disabled={!!result}
        className="relative mt-24 size-32 transition-opacity disabled:opacity-0"
        onClick={() => close()}
      />
    </div>
  )
}
