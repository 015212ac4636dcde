import { IGNITER, MVP } from '#/model/room/rocket_game'
import type { Close } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { MeBackPackPageRoute } from '#/router/routes'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr, trWith } from '#/utils/translate'
import { whenUserIsFree } from '#/utils/when_user_is_free'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'
import { VomoNetworkImage } from '#/widgets/network_image'
import { useCountdownWhileVisible } from '#/widgets/use_countdown_while_visible'
import { openRocketPage } from './open_rocket_page'
import type { RocketPrize, RocketWin } from './rocket_win'
import { roomRocketControllerProvider } from './room_rocket_controller'

/** Seconds until the dialog with the prizes closes by itself. */
const STAY = 10

/**
 * Shows the prizes that the user has won when a rocket took off. Waits until they aren't giving gifts, typing or using
 * a dialog.
 */
export async function showRocketWin(win: RocketWin): Promise<void> {
  meWallerDataProvider.existing()?.refresh()
  await whenUserIsFree()
  void VomoAnimationAlter.show((close) => <RocketGameAlertWiget win={win} close={close} />, {
    anyPage: true,
    label: tr('Congratulations！'),
  })
}

function RocketGameAlertWiget({ win: { role, prizeResults }, close }: { win: RocketWin; close: Close<void> }) {
  const left = useCountdownWhileVisible(STAY, close)
  const roomId = roomManagerProvider().currentRoomID
  const records = roomRocketControllerProvider.existing(roomId)?.value?.prizeHisUrl
  const leaveTo = (open: () => void) => () => {
    close()
    open()
  }
  return (
    <div className="relative isolate flex h-409 w-337 flex-col items-center px-24 text-center text-white">
      <AssetGenImage
        src="assets/images/big_rocket_alert_bg1.png"
        matchTextDirection
        className="absolute inset-0 -z-1 size-full"
      />
      <h2 className="mt-52 font-bold sp-22">{tr('Congratulations！')}</h2>
      <p className="my-16 sp-14">
        <Role role={role} />
      </p>
      <ul className="flex h-100 max-w-full overflow-x-auto">
        {prizeResults.map((prize, i) => prize.isThere && <VomoRocketPrizeItem key={i} prize={prize} />)}
      </ul>
      <VomoPictureButton
        picture="assets/images/big_rocket_btnbg.png"
        className="mt-auto h-44 w-220 sp-16"
        onClick={leaveTo(() =>
          roomId ? showGiftPanel({ roomId, isBackpack: true }) : router.push(MeBackPackPageRoute()),
        )}
      >
        {tr('Go to use')} {left > 0 && `(${left})`}
      </VomoPictureButton>
      <button
        disabled={!records}
        className="reach mt-12 mb-20 text-white/80 underline disabled:invisible sp-12"
        onClick={leaveTo(() => openRocketPage(records, roomId))}
      >
        {tr('More prize records>>')}
      </button>
      <VomoIconButton
        icon="assets/images/big_rocket_alert_close.png"
        label={tr('Close')}
        className="absolute end-8 top-40 size-28"
        onClick={() => close()}
      />
    </div>
  )
}

function Role({ role }: { role: number | null }) {
  const part = (name: string) => <span className="text-[#12ffff]">{name}</span>
  if (role === MVP) return trWith('You are the {} of this round!', part(tr('MVP')))
  if (role === IGNITER) return trWith('You have become the {} for this round!', part(tr('catalyst')))
  return tr('You have successfully won the following prizes!')
}

/** Shows a prize with its number, or with the days for which it can be used. */
const VomoRocketPrizeItem = ({ prize: { prizeUrl, prizeName, prizeCount, prizeDay } }: { prize: RocketPrize }) => (
  <li className="flex size-90 shrink-0 flex-col items-center">
    <span className="relative">
      <VomoNetworkImage src={prizeUrl} size={68} fit="contain" />
      <span className="absolute end-0 top-0 rounded-full bg-[#3f7bf0] px-6 sp-10">
        <bdi>{prizeCount ? `x${prizeCount}` : `x${prizeDay ?? 0}d`}</bdi>
      </span>
    </span>
    <span dir="auto" className="max-w-full truncate sp-12">
      {prizeName}
    </span>
  </li>
)
