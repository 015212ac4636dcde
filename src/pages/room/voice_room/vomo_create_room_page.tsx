import { act } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { account } from '#/services/api/user/account'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { createOrUpdate } from '#/services/send_once'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useDraft } from '#/services/state_manager/use_draft'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { type RoomProfile, RoomProfileForm } from './room_profile_form'

/** Creates the user's own room, and returns its id. Returns null after a failure, which a toast explains. */
export async function createRoom({ avatar, title, roomDesc }: RoomProfile): Promise<string | null> {
  const roomId = await createOrUpdate(
    ['room'],
    async () => (await account.getMyUserInfo()).userBaseInfo.roomId || undefined,
    () => RoomApi.createRoom(avatar, translation.state.language, roomDesc, title),
    async (roomId) => {
      const settings = { roomId, avatar, title, roomDesc, roomLock: false, roomPasswd: '' }
      return (await RoomApi.updateRoomInfo(settings)) ? roomId : ''
    },
  )
  if (roomId === '') showCenterToast(tr('Create room failed'))
  if (!roomId) return null
  void myUserInfoProvider().syncMyUserInfo()
  return roomId
}

/** The form with which a user who has no room creates one. After that, they enter it. */
export function VomoCreateRoomPage({ close }: { close: () => void }) {
  const [profile, setProfile] = useDraft<RoomProfile>('room', { avatar: '', title: '', roomDesc: '' })

  const create = async () => {
    const { avatar, title, roomDesc } = profile
    if (!avatar) return showCenterToast(tr('You need to upload the room cover'))
    if (!title) return showCenterToast(tr('Please input the room name'))
    if (!roomDesc) return showCenterToast(tr('Please input the room description'))
    const next = (roomId: string) => roomManagerProvider().tryEnterRoom(roomId)
    if (!(await act('create_room', [profile], createRoom, { next }))) return
    setProfile(undefined)
    close()
  }

  return (
    <RoomProfileForm
      profile={profile}
      onChanged={(changes) => setProfile((profile) => ({ ...profile, ...changes }))}
      onConfirm={create}
      isRequired
    />
  )
}
