import { tr } from '../../utils/translate'
import { VomoGeneralDialog } from '../../widgets/vomo_general_dialog'

export { askRoomPassword } from './dialogs/vomo_voice_room_pwd_dialog'

export const askToEnter = () => VomoGeneralDialog.ask({ headline: tr('You want to enter this room?') })

/** Tells a user why the room is closed to him. */
export function showKickedOut(message: string | null | undefined): void {
  void VomoGeneralDialog.ask({
    headline: tr('Tips'),
    desc: message || tr('You are kicked out of this room.You will not able to enter this room.'),
    cancel: '',
    anyPage: true,
  })
}
