import { UserRoomIdentity } from '#/model/room/room_info'
import { showKickoutRoom } from '#/pages/room/voice_room/widgets/vomo_kick_out_dialog'
import { RoomApi } from '#/services/api/room_api'
import { act, ask } from '#/services/deeds'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomScreenSilenceListProvider } from '#/services/room_manager/room_screen_silence_list'
import { trName } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoGeneralSheetDialog } from '#/widgets/dialogs/vomo_general_sheet_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'

export interface Target {
  readonly roomId: string
  readonly uid: number
  /** Closes the card. */
  readonly close: () => void
}

const run = (what: string, request: () => Promise<unknown>, done = tr('Success')) => act(what, request, { done })

const SILENCE = { begin: 1, end: 2 }
const KICK_OUT = { forADay: 1, forGood: 2 }

/** What the owner and the managers of a room do to others there. */
export const staffActions = {
  async onTapAdmin({ roomId, uid, close }: Target, identity: UserRoomIdentity) {
    close()
    const isAdmin = identity === UserRoomIdentity.manager
    const headline = isAdmin
      ? tr('Are you sure you want to cancel admin?')
      : tr('Are you sure you want to set as admin?')
    if (await VomoGeneralDialog.ask({ headline }))
      await run(`admin ${uid} ${!isAdmin}`, () => (isAdmin ? RoomApi.removeManager : RoomApi.addManager)(roomId, uid))
  },

  async onTapSilence({ roomId, uid, close }: Target, isSilenced: boolean) {
    if (isSilenced) {
      close()
      return run(`silence_end ${uid}`, () => RoomApi.roomSilence(roomId, SILENCE.end, uid))
    }
    const options = await ask(roomScreenSilenceListProvider().needed())
    if (!options?.length) return
    void VomoGeneralSheetDialog.show(
      options.map(({ translationCopy }) => trName(translationCopy)),
      options.map(({ timeType }) => timeType),
      (timeType, closeSheet) => {
        closeSheet()
        void run(`silence ${uid} ${timeType}`, () => RoomApi.roomSilence(roomId, SILENCE.begin, uid, timeType))
      },
    )
  },

  /** Invites to a seat, or has somebody leave his. */
  async onTapInviteUpMic({ roomId, uid, close }: Target) {
    const seats = roomMicDataListProvider(roomId)
    if (!seats.findMicById(uid)) await run(`invite ${uid}`, () => seats.inviteUp(uid), tr('Invite sent'))
    else if (
      await VomoGeneralDialog.ask({
        headline: tr('Kick out of Mic'),
        desc: tr('Sure to kick this user out of mic?'),
      })
    ) {
      const seat = roomMicDataListProvider(roomId).findMicById(uid)
      if (seat) await run(`kick_down ${uid}`, () => roomMicDataListProvider(roomId).kickDown(seat.position, uid))
    }
    close()
  },

  onTapKickOut({ roomId, uid, close }: Target) {
    close()
    void showKickoutRoom((forGood) =>
      run(`kick_out ${uid}`, () => RoomApi.kickOutRoom(uid, roomId, forGood ? KICK_OUT.forGood : KICK_OUT.forADay)),
    )
  },

  async onTapMuteMic({ roomId, uid, close }: Target) {
    const seats = roomMicDataListProvider(roomId)
    const seat = seats.findMicById(uid)
    if (seat) await run(`mute ${uid} ${!seat.isMute}`, () => seats.muteSeat(seat.position, !seat.isMute))
    else showCenterToast(tr("He's not on his mic anymore"))
    close()
  },
}
