import { roomVehicleControllerProvider } from '#/services/room_manager/gift/room_vehicle_controller'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoQueueWidget } from './vomo_queue_widget'

/** The `animationType` of animations without transparency. The room around them is dimmed. */
const OPAQUE = 6

/** Plays the vehicle animations of users who enter the room. */
export function VomoVoiceRoomVehicleLayer({ roomId }: { roomId: string }) {
  const vehicles = roomVehicleControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={vehicles}>
      {(task) => {
        const { vehicle } = task.data
        if (!vehicle?.animationUrl) return null
        const isOpaque = vehicle.animationType === OPAQUE
        return (
          <div className={`absolute inset-0 ${isOpaque ? 'bg-black/50' : ''}`}>
            <VomoEffectPlayer
              src={vehicle.animationUrl}
              fit={isOpaque ? 'contain' : 'cover'}
              onComplete={() => vehicles.finish(task)}
            />
          </div>
        )
      }}
    </VomoQueueWidget>
  )
}
