import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'

interface Props {
  roomId: string | null
  /** Id of the friend in the room, or of its owner. After the user has entered, this person seems to welcome them. */
  fromUid: number | null
  picture: string | null
  title: string | null
  note?: string
  /** Number of people on the microphone seats of the room. */
  inMicNum: number | null
}

/** A room in a list. A tap enters it. */
export const RoomCard = ({ roomId, fromUid, picture, title, note, inMicNum }: Props) => (
  <button
    className="mt-10 flex min-h-72 w-full items-center gap-12 bg-[#38190f] px-16 py-10 text-start transition-colors active:bg-[#4a2417]"
    onClick={() => void roomManagerProvider().tryEnterRoom(roomId ?? '', { fromUid: fromUid ?? undefined })}
  >
    <span className="relative shrink-0 overflow-clip rounded-full">
      <NetworkImageWidget src={picture} size={48} />
      {!!inMicNum && (
        <span className="absolute inset-x-0 bottom-0 flex h-24 items-end justify-center bg-linear-to-t from-[#8a2be2] pb-2">
          <AssetGenImage src="assets/images/in_room_flag.webp" className="h-11 w-13" />
        </span>
      )}
    </span>
    <span className="min-w-0 grow">
      <span dir="auto" className="block truncate font-semibold sp-16">
        {title}
      </span>
      {note && (
        <span dir="auto" className="mt-2 line-clamp-2 text-white/60 sp-13">
          {note}
        </span>
      )}
    </span>
    {!!inMicNum && (
      <AssetGenImage src="assets/images/friend_partying.webp" matchTextDirection className="h-30 w-80 shrink-0" />
    )}
  </button>
)
