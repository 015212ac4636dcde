import { pkDataProvider } from '#/services/room_manager/pk/pk_data'
import { useWatch } from '#/state/use_state_object'
import { MiniMultiPK, VomoMultiPKWidget } from './vomo_multi_pk_widget'
import { VomoPKDragWidget } from './vomo_pk_drag_widget'

/**
 * A PK with more than two participants. At first it is a small window that the user can drag. A tap enlarges it to a
 * panel over the room.
 */
export function VomoMultiPKLayer({ roomId }: { roomId: string }) {
  const { value: pk } = useWatch(pkDataProvider(roomId))
  const state = pkDataProvider(roomId)
  if (!pk?.pkInfo || state.pkType !== 'multi') return null
  if (state.isMini)
    return (
      <VomoPKDragWidget label="PK" onTap={() => state.onMini()}>
        <MiniMultiPK pk={pk.pkInfo} />
      </VomoPKDragWidget>
    )
  return (
    <div className="pointer-events-auto absolute inset-0 isolate flex items-end justify-center bg-black/50 pb-214">
      <VomoMultiPKWidget roomId={roomId} pk={pk.pkInfo} />
    </div>
  )
}
