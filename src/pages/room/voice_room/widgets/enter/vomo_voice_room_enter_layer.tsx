import { VomoEnterRoomAnimation } from '#/pages/room/voice_room/widgets/gift_effect/vomo_enter_room_animation'
import { VomoQueueWidget } from '#/pages/room/voice_room/widgets/gift_effect/vomo_queue_widget'
import { roomVehicleControllerProvider } from '#/services/room_manager/gift/room_vehicle_controller'
import { VomoEnterRoomWidget } from '#/widgets/user/vomo_enter_room_widget'

/** Shows a banner for each user who enters the room and has an entrance effect. */
export function VomoVoiceRoomEnterLayer({ roomId }: { roomId: string }) {
  const arrivals = roomVehicleControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={arrivals}>
      {(task) => {
        if (!task.data.specialEffects?.animationUrl) return null
        return (
          <VomoEnterRoomAnimation onComplete={() => arrivals.finish(task)}>
            <VomoEnterRoomWidget
              user={task.data}
              animationUrl={task.data.specialEffects.animationUrl}
              className="size-full sp-12"
            />
          </VomoEnterRoomAnimation>
        )
      }}
    </VomoQueueWidget>
  )
}
