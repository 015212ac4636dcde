import { useCallback } from 'react'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { int, record, text } from '#/model/record'
import { roomLuckyWheelProvider } from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { useWatch } from '#/state/use_state_object'
import { readJson } from '#/utils/read_json'
import { tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import type { ChatItemProps } from './chat_items'
import { UserBubble } from './user_bubble'

const openWheel = async (roomId: string) =>
  (await import('#/pages/room/voice_room/widgets/lucky_wheel/vomo_room_lucky_wheel_base_dialog')).showLuckyWheel(roomId)

class StartedWheel extends record('StartedWheel', { roomId: text, wheelId: int }) {}

/**
 * Chat message: a user has started a lucky wheel. The button to join also shows the fee, but only while this is the
 * room's current wheel.
 */
export function LuckyWheelStarMsgItem(props: ChatItemProps) {
  const { roomId, wheelId } = StartedWheel.fromJson(readJson(props.message.msg))
  const wheel = useWatch(roomLuckyWheelProvider(roomId)).value
  const join = async () => {
    if (await roomLuckyWheelProvider(roomId).joinLuckyWheel(wheelId)) await openWheel(roomId)
  }
  // In a busy chat, new lines move the button all the time, so taps on it may be ignored. The wheel opens then: it has
  // the same button, in a fixed place.
  const guard = useCallback(
    (button: HTMLElement | null) =>
      ignoreStrayTaps(button, () => {
        if (roomLuckyWheelProvider(roomId).value) void openWheel(roomId)
      }),
    [roomId],
  )
  return (
    <UserBubble {...props} isAction>
      <div className="flex items-center gap-8">
        <div className="flex w-116 flex-col items-start gap-8">
          <p>{trWith('I started the {}', <LuckyWheel />)}</p>
          <button
            ref={guard}
            className="reach flex h-26 min-w-46 items-center justify-center gap-4 rounded-full bg-main-primary px-8 active:brightness-90"
            onClick={join}
          >
            {tr('Join')}
            {wheel?.id === wheelId && (
              <>
                <VomoCurrencyIcon currency={DigitalCurrency.coins} size={14} />
                {wheel.entryFee}
              </>
            )}
          </button>
        </div>
        <AssetGenImage src="assets/images/luckyWheelEntrance.webp" className="size-40" />
      </div>
    </UserBubble>
  )
}

/** Chat message: a lucky wheel was closed because nobody started it in time. */
export const LuckyWheelCloseMsgItem = (props: ChatItemProps) => (
  <UserBubble {...props} isAction>
    <p>{trWith("Due to the {} hasn't started for a long time, the event is closed.", <LuckyWheel />)}</p>
  </UserBubble>
)

const LuckyWheel = () => <span className="text-[#17eaac]">{tr('Lucky Wheel')}</span>
