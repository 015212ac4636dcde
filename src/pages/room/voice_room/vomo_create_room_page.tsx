import { RoomApi } from '#/services/api/room_api'
import { act } from '#/services/deeds'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useDraft } from '#/state/use_draft'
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
    const work = async () => {
      const roomId = await RoomApi.createRoom(avatar, translation.state.language, roomDesc, title)
      if (!roomId) {
        showCenterToast(tr('Create room failed'))
        return null
      }
      setProfile(undefined)
      void myUserInfoProvider().syncMyUserInfo()
      return roomId
    }
    if (await act('create_room', work, { next: (roomId) => roomManagerProvider().tryEnterRoom(roomId) })) close()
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
