import type { RoomDetailInfo } from '#/model/room/room_info'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { CardPicture, type CardProps, ThingCard } from './card'

export const P2PChatShareRoomWidget = ({ payload: { roomId, avatar, title }, message }: CardProps<RoomDetailInfo>) => (
  <ThingCard
    picture={
      <span className="relative shrink-0">
        <CardPicture src={avatar} size={56} className="rounded-w-10" />
        <AssetGenImage src="assets/images/ic_sound_wave_animated.webp" className="absolute end-2 bottom-2 size-16" />
      </span>
    }
    hint={tr('Click on the room to chat')}
    onTap={() => void roomManagerProvider().tryEnterRoom(roomId, { fromUid: Number(message.sender) || undefined })}
  >
    <span dir="auto" className="truncate">
      {title}
    </span>
  </ThingCard>
)
