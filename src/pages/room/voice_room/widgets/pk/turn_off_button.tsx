import { UserRoomIdentity } from '#/model/room/room_info'
import { pkDataProvider } from '#/services/room_manager/pk/pk_data'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'

/** Owner and managers can end a PK before its time. */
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
