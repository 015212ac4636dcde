import type { HomeListModel } from '../../model/home/home_list_model'
import { roomManagerProvider } from '../../services/room_manager/room_manager'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { VomoCountryWidget } from '../../widgets/vomo_country_widget'

/** A room in the home lists. */
export const VomoPartyElementCard = ({ room }: { room: HomeListModel }) => (
  <button
    className="relative h-180 overflow-clip rounded-w-16 text-start"
    onClick={() => void roomManagerProvider().tryEnterRoom(room.roomId)}
  >
    {room.cover && <img alt="" src={room.cover} loading="lazy" className="size-full object-cover" />}
    <VomoCountryWidget countryCode={room.country} className="absolute end-5 top-5 h-20 w-30 rounded-w-6" />
    <span className="absolute inset-x-0 bottom-0 h-73 bg-linear-to-t from-black/50" />
    <span className="absolute inset-x-12 bottom-12 flex items-center gap-4 text-white/90">
      <span dir="auto" className="grow truncate font-medium sp-14">
        {room.title}
      </span>
      <AssetGenImage src="assets/images/ic_others_fire.webp" className="size-14" />
      <span className="font-medium sp-12">{room.hot ?? room.online}</span>
    </span>
  </button>
)
