import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { GiftBarrageSettingWidget } from './dialogs/gift_barrage_setting_widget'

export { askRoomPassword } from './dialogs/vomo_voice_room_pwd_dialog'

/**
 * Asks for confirmation before the user enters a room, for example after a tap on its banner. The dialog also has a
 * link to the settings that switch banners off.
 */
export const askToEnter = () =>
  VomoGeneralDialog.ask({
    headline: tr('You want to enter this room?'),
    bottomChild: (
      <button className="line-clamp-2 pt-10 text-center text-white sp-12" onClick={GiftBarrageSettingWidget.show}>
        {tr('Turn off the floating screen')}
      </button>
    ),
  })

/**
 * Tells the user that they were removed from the room, or can't enter it. `message` is the server's reason, if it gave
 * one.
 */
export function showKickedOut(message: string | null | undefined): void {
  void VomoGeneralDialog.ask({
    headline: tr('Tips'),
    desc: message || tr('You are kicked out of this room.You will not able to enter this room.'),
    cancel: '',
    anyPage: true,
  })
}
