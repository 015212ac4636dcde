import { lazyPage } from '#/router/lazy_page'
import type { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { useWatch } from '#/state/use_state_object'
import { assetUrl } from '#/widgets/asset_gen_image'
import { picturesOf } from './vomo_game_mic_area_utils'
import { VomoGameMicSeatWidget } from './vomo_game_mic_seat'

const GamePanel = lazyPage(async () => (await import('./game_panel')).GamePanel)

interface Props {
  roomId: string
  modelType: VomoGameMicAreaModelType
}

/** A game of the room, with a row of small seats above it. On a short screen the game shrinks. */
export const VomoGameMicAreaWidget = (props: Props) => (
  <>
    <Seats {...props} />
    <div
      className="relative isolate mt-4 h-390 min-h-240"
      style={{ background: `${assetUrl(picturesOf(props.modelType).background)} center / 100% 100%` }}
    >
      <GamePanel {...props} />
    </div>
  </>
)

/** The row of small seats. Its padding leaves space for faces and sound waves, which are larger than a seat. */
function Seats({ roomId, modelType }: Props) {
  const count = useWatch(roomMicDataListProvider(roomId), ({ value }) => value?.length ?? 4)
  return (
    <div className="-my-12 flex shrink-0 overflow-x-auto px-10 py-12">
      <div className="mx-auto flex gap-5">
        {Array.from({ length: count }, (_, position) => (
          <VomoGameMicSeatWidget key={position} roomId={roomId} position={position} modelType={modelType} />
        ))}
      </div>
    </div>
  )
}
