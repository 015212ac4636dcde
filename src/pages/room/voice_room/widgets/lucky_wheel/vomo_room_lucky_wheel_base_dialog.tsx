import { type ReactNode, useEffect } from 'react'
import { envProvider } from '#/config/env'
import type { LuckyWheelResult } from '#/model/room/lucky'
import { type Close, overlay } from '#/overlay/overlay'
import {
  type RoomLuckyWheel,
  roomLuckyWheelProvider,
  WheelStatus,
} from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { LinkHandle } from '#/utils/links/link_handle'
import { twoDigits } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { useSecondsLeft } from '#/widgets/use_countdown'
import { LuckyWheelAnimation } from './lucky_wheel_animation'

const TAG = 'RoomLuckyWheelBaseDialog'

/** Shows the room's lucky wheel. The dialog closes by itself when the wheel has ended. */
export function showLuckyWheel(roomId: string): void {
  if (overlay.isShowing(TAG)) return
  void overlay.show((close) => <VomoRoomLuckyWheelBaseDialog roomId={roomId} close={close} />, {
    alignment: 'bottom',
    tag: TAG,
    label: tr('Lucky Wheel'),
  })
}

/** Milliseconds after the wheel's creation in which players can join. */
const JOIN_PERIOD = 599_000

function VomoRoomLuckyWheelBaseDialog({ roomId, close }: { roomId: string; close: Close<void> }) {
  const { value: wheel, isLoading = false } = useWatch(roomLuckyWheelProvider(roomId))
  const isGone = !wheel && !isLoading
  useEffect(() => {
    if (isGone) close()
  }, [isGone, close])
  if (!wheel) return null
  const isOpen = wheel.wheelStatus === WheelStatus.open
  const { isRightToLeft } = GlobalTextDecoration
  return (
    <div className="relative isolate flex h-463 max-h-full w-full flex-col overflow-clip rounded-t-w-24 pb-safe text-white">
      <AssetGenImage
        src={isRightToLeft ? 'assets/images/lucky_wheel_base_bg_ar.webp' : 'assets/images/lucky_wheel_base_bg.webp'}
        className="absolute inset-0 -z-1 size-full object-cover"
      />
      <header className="flex h-48 shrink-0 items-center gap-4 px-16 sp-14">
        <AssetGenImage src="assets/images/ic_fill_friends.webp" className="size-16" />
        <span dir="ltr">
          {wheel.participatingNumber ?? 0}
          <span className="text-white/60">/{wheel.canParticipateNumber ?? 0}</span>
        </span>
        <VomoIconButton
          icon="assets/images/ic_outline_rules.webp"
          label={tr('Rules')}
          className="ms-auto me-16 size-24 opacity-50"
          onClick={() => LinkHandle.openUrl(`${envProvider().state.webRootUrl}/h5-statics/roomTurnplateRules.html`)}
        />
        <VomoIconButton
          icon="assets/images/ic_outline_minimize.webp"
          label={tr('Minimize')}
          className="size-24"
          onClick={() => close()}
        />
      </header>
      <div className="flex h-24 shrink-0 items-center justify-center gap-4 sp-14">
        {tr(isOpen ? 'Entry Fee' : 'Award')}
        <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-16" />
        <b className="bg-linear-to-b from-[#ffa53c] to-[#fff07a] bg-clip-text text-transparent">
          {(isOpen ? wheel.entryFee : wheel.commissionFee) ?? 0}
        </b>
        {isOpen && <TimeToJoin wheel={wheel} />}
      </div>
      <div className="relative flex h-300 shrink-0 justify-center">
        <LuckyWheelAnimation roomId={roomId} wheel={wheel} />
        {isOpen && isMe(wheel.uid) && (
          <VomoIconButton
            icon={isRightToLeft ? 'assets/images/luckywheelcloseAr.webp' : 'assets/images/luckywheelclose.webp'}
            label={tr('Close')}
            className="absolute end-0 top-8 h-28 w-60"
            onClick={() => void cancelWheel(roomLuckyWheelProvider(roomId))}
          />
        )}
      </div>
      <p className="mx-auto mt-12 line-clamp-2 max-w-300 text-center text-white/60 sp-12">
        {tr('Lucky Wheel requires at least 3 players to start Others cannot join after starting')}
      </p>
    </div>
  )
}

async function cancelWheel(wheel: RoomLuckyWheel) {
  const message = tr('Golds will be refunded after closing')
  if (await VomoMessagePopUp.show(tr('Confirm to close the Lucky Wheel event?'), 'row', { message }))
    await wheel.luckyWheelCancel()
}

function TimeToJoin({ wheel }: { wheel: LuckyWheelResult }) {
  const seconds = useSecondsLeft((wheel.createTimestamp ?? 0) + JOIN_PERIOD)
  return (
    <>
      <i className="mx-8 h-12 w-1 bg-white/30" />
      {tr('Count down')}
      <span dir="ltr" role="timer" className="flex items-center gap-2 tabular-nums">
        <Digits>{Math.trunc(seconds / 60)}</Digits>:<Digits>{seconds % 60}</Digits>
      </span>
    </>
  )
}

const Digits = ({ children }: { children: number }): ReactNode => (
  <span className="rounded-w-4 bg-black/40 px-4">{twoDigits(children)}</span>
)
