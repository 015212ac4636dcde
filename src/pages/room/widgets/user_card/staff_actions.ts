import { UserRoomIdentity } from '#/model/room/room_info'
import { showKickoutRoom } from '#/pages/room/voice_room/widgets/vomo_kick_out_dialog'
import { act, ask } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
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
  /** Closes the profile card. */
  readonly close: () => void
}

const run = <A extends readonly unknown[]>(
  what: string,
  given: readonly [...A],
  request: (...given: A) => Promise<unknown>,
  done = tr('Success'),
) => act(what, given, request, { done })

const SILENCE = { begin: 1, end: 2 }
const KICK_OUT = { forADay: 1, forGood: 2 }

/** Actions of a room's owner and admins on other users there. */
export const staffActions = {
  async onTapAdmin({ roomId, uid, close }: Target, identity: UserRoomIdentity) {
    close()
    const isAdmin = identity === UserRoomIdentity.manager
    const headline = isAdmin
      ? tr('Are you sure you want to cancel admin?')
      : tr('Are you sure you want to set as admin?')
    if (await VomoGeneralDialog.ask({ headline }))
      await run(`admin ${uid}`, [!isAdmin, roomId, uid], (isWanted, ...place) =>
        (isWanted ? RoomApi.addManager : RoomApi.removeManager)(...place),
      )
  },

  async onTapSilence({ roomId, uid, close }: Target, isSilenced: boolean) {
    if (isSilenced) {
      close()
      return run(`silence ${uid}`, [roomId, SILENCE.end, uid], RoomApi.roomSilence)
    }
    const options = await ask(roomScreenSilenceListProvider().ensureLoaded())
    if (!options?.length) return
    void VomoGeneralSheetDialog.show(
      options.map(({ translationCopy }) => trName(translationCopy)),
      options.map(({ timeType }) => timeType),
      (timeType, closeSheet) => {
        closeSheet()
        void run(`silence ${uid}`, [roomId, SILENCE.begin, uid, timeType], RoomApi.roomSilence)
      },
    )
  },

  /** Invites the user to a seat. If they are on one already, removes them from it after a confirmation. */
  async onTapInviteUpMic({ roomId, uid, close }: Target) {
    const seats = roomMicDataListProvider(roomId)
    if (!seats.findMicById(uid)) await run(`invite ${uid}`, [roomId, uid], RoomApi.inviteUpMic, tr('Invite sent'))
    else if (
      await VomoGeneralDialog.ask({
        headline: tr('Kick out of Mic'),
        desc: tr('Sure to kick this user out of mic?'),
      })
    ) {
      const seat = roomMicDataListProvider(roomId).findMicById(uid)
      if (seat)
        await run(`kick_down ${uid}`, [roomId, seat.position, uid], (roomId, ...place) =>
          roomMicDataListProvider(roomId).kickDown(...place),
        )
    }
    close()
  },

  onTapKickOut({ roomId, uid, close }: Target) {
    close()
    void showKickoutRoom((forGood) =>
      run(`kick_out ${uid}`, [uid, roomId, forGood ? KICK_OUT.forGood : KICK_OUT.forADay], RoomApi.kickOutRoom),
    )
  },

  async onTapMuteMic({ roomId, uid, close }: Target) {
    const seats = roomMicDataListProvider(roomId)
    const seat = seats.findMicById(uid)
    if (seat)
      await run(`mute ${uid}`, [roomId, seat.position, !seat.isMute], (roomId, ...change) =>
        roomMicDataListProvider(roomId).muteSeat(...change),
      )
    else showCenterToast(tr("He's not on his mic anymore"))
    close()
  },
}
