import { pkResultDataProvider } from '#/services/room_manager/pk/pk_data'
import { useWatch } from '#/state/use_state_object'
import { PkResult } from './pk_result'

/**
 * Shows the result of a PK in which nobody has scored. After other PKs, `VomoPKWinnerLayer` shows the winner instead.
 */
export function VomoPKResultLayer({ roomId }: { roomId: string }) {
  const sides = useWatch(pkResultDataProvider(roomId))?.pkInfo?.pkMap
  if (!sides?.length) return null
  const close = () => {
    pkResultDataProvider(roomId).state = null
  }
  return (
    <div className="absolute inset-0 flex items-center justify-center">
      <PkResult sides={sides} close={close} />
    </div>
  )
}
