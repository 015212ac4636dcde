import { overlay } from '#/overlay/overlay'
import { RoomApi } from '#/services/api/room_api'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useDraft } from '#/state/use_draft'
import { reportFailure } from '#/utils/report_failure'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { type RoomProfile, RoomProfileForm } from './room_profile_form'

/** Has a user without a room make one, and takes him there. */
export function VomoCreateRoomPage({ close }: { close: () => void }) {
  const [profile, setProfile] = useDraft<RoomProfile>('room', { avatar: '', title: '', roomDesc: '' })

  const create = async () => {
    const { avatar, title, roomDesc } = profile
    if (!avatar) return showCenterToast(tr('You need to upload the room cover'))
    if (!title) return showCenterToast(tr('Please input the room name'))
    if (!roomDesc) return showCenterToast(tr('Please input the room description'))
    const creating = RoomApi.createRoom(avatar, translation.state.language, roomDesc, title)
    try {
      const roomId = await overlay.loadingWhile(creating)
      if (!roomId) return showCenterToast(tr('Create room failed'))
      setProfile(undefined)
      close()
      void myUserInfoProvider().syncMyUserInfo()
      void roomManagerProvider().tryEnterRoom(roomId)
    } catch (error) {
      reportFailure('create_room_failed', 'VomoCreateRoomPage error', error)
    }
  }

  return (
    <RoomProfileForm
      profile={profile}
      onChanged={(changes) => setProfile((profile) => ({ ...profile, ...changes }))}
      onConfirm={create}
      isNeeded
    />
  )
}
