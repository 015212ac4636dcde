import { UserRoomIdentity } from '#/model/room/room_info'
import { pkDataProvider } from '#/services/room_manager/pk/pk_data'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'

/** Lets the owner and admins end a PK early, after a confirmation. Hidden for other users. */
export function TurnOffButton({ roomId, className }: { roomId: string; className: string }) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  if (identity === UserRoomIdentity.audience) return null
  return (
    <button
      className={`reach rounded-full whitespace-nowrap ${className}`}
      onClick={() => void pkDataProvider(roomId).onTurnOff()}
    >
      {tr('Turn Off')}
    </button>
  )
}
