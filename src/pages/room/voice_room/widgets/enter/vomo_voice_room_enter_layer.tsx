import { roomVehicleControllerProvider } from '../../../../../services/room_manager/gift/room_vehicle_controller'
import { tr } from '../../../../../utils/translate'
import { VomoAvatarWidget } from '../../../../../widgets/vomo_avatar'
import { VomoEnterRoomWidget } from '../../../../../widgets/vomo_enter_room_widget'
import { VomoEnterRoomAnimation } from '../gift_effect/vomo_enter_room_animation'
import { VomoQueueWidget } from '../gift_effect/vomo_queue_widget'

/** Who comes behind a banner. */
export function VomoVoiceRoomEnterLayer({ roomId }: { roomId: string }) {
  const arrivals = roomVehicleControllerProvider(roomId)
  return (
    <VomoQueueWidget queue={arrivals}>
      {(task) => {
        const { avatar, avatarWidget, gender, nick, specialEffects } = task.data
        if (!specialEffects?.animationUrl) return null
        return (
          <VomoEnterRoomAnimation onComplete={() => arrivals.finish(task)}>
            <VomoEnterRoomWidget animationUrl={specialEffects.animationUrl} className="size-full">
              <div className="flex size-full items-center gap-12 px-4 ltr:flex-row-reverse font-semibold sp-12">
                <VomoAvatarWidget avatar={avatar} gender={gender} frame={avatarWidget} size={48} />
                <p className="flex gap-4">
                  <span dir="auto" className="max-w-80 truncate">
                    {nick}
                  </span>
                  {tr('Enter the room')}
                </p>
              </div>
            </VomoEnterRoomWidget>
          </VomoEnterRoomAnimation>
        )
      }}
    </VomoQueueWidget>
  )
}
