import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { GiftBarrageSettingWidget } from './dialogs/gift_barrage_setting_widget'

export { askRoomPassword } from './dialogs/vomo_voice_room_pwd_dialog'

/** Whoever is asked because of a banner may want no more of them. */
export const askToEnter = () =>
  VomoGeneralDialog.ask({
    headline: tr('You want to enter this room?'),
    bottomChild: (
      <button className="line-clamp-2 pt-10 text-center text-white sp-12" onClick={GiftBarrageSettingWidget.show}>
        {tr('Turn off the floating screen')}
      </button>
    ),
  })

/** Tells a user why the room is closed to him. */
export function showKickedOut(message: string | null | undefined): void {
  void VomoGeneralDialog.ask({
    headline: tr('Tips'),
    desc: message || tr('You are kicked out of this room.You will not able to enter this room.'),
    cancel: '',
    anyPage: true,
  })
}
