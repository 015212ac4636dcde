import { type RoomProfile, RoomProfileForm } from '#/pages/room/voice_room/room_profile_form'
import { roomInfoDataProvider } from '#/services/room_manager/room_info_data'
import { useDraft } from '#/services/state_manager/use_draft'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { showStaffSheet } from './show_staff_sheet'

interface Props {
  roomId: string
  close: () => void
}

/** Opens the sheet for changing the room's cover picture, title and description. */
export const showRoomManagementDialog = (roomId: string) =>
  showStaffSheet(
    roomId,
    tr('Room Management'),
    (close) => <VomoVoiceRoomManagementDialog roomId={roomId} close={close} />,
    'h-650',
  )

/** The form for changing the room's profile. Fields that the user hasn't edited keep showing its current values. */
function VomoVoiceRoomManagementDialog({ roomId, close }: Props) {
  const room = roomInfoDataProvider(roomId)
  const info = useWatch(room).value?.detailInfo
  const [changes, setChanges] = useDraft<Partial<RoomProfile>>(`room ${roomId}`, {})
  if (!info) return null
  const profile = { avatar: info.avatar ?? '', title: info.title, roomDesc: info.roomDesc, ...changes }
  return (
    <RoomProfileForm
      profile={profile}
      onChanged={(more) => setChanges((changes) => ({ ...changes, ...more }))}
      onConfirm={async () => {
        if (!(await room.saveRoomInfoEdit(changes))) return
        setChanges(undefined)
        close()
      }}
    />
  )
}
