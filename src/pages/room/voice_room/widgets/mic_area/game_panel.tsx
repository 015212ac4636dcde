import { UserRoomIdentity } from '#/model/room/room_info'
import { closeGame } from '#/pages/room/widgets/tools/choose_room_mode'
import {
  roomMicAreaKeepControllerProvider,
  roomMicAreaStateControllerProvider,
  VomoGameMicAreaModelType,
} from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { GameRechargeTab } from './game_recharge_tab'
import { GameRecords } from './game_records'
import { picturesOf } from './vomo_game_mic_area_utils'
import { VomoGameStatiscisSwiperWidget } from './vomo_game_statiscis_swiper_widget'

interface Props {
  roomId: string
  modelType: VomoGameMicAreaModelType
}

/**
 * A game that is open in the room: buttons to close, share and minimise it, the latest wins, and the web games or gifts
 * with which users take part. Fills its parent.
 */
export const GamePanel = ({ roomId, modelType }: Props) => (
  <div className="flex size-full flex-col items-center pb-14">
    <AssetGenImage src={picturesOf(modelType).title} className="absolute top-0 -z-1 h-60" />
    <div className="flex h-65 w-full shrink-0 items-start justify-between px-16 pt-24">
      <GameTools roomId={roomId} modelType={modelType} />
    </div>
    <GameRecords roomId={roomId} game={modelType} />
    <GameRechargeTab roomId={roomId} />
  </div>
)

function GameTools({ roomId, modelType }: Props) {
  const { value: identity = UserRoomIdentity.audience } = useWatch(roomIdentifyProvider(roomId))
  const { responseState } = useWatch(roomMicAreaStateControllerProvider())
  const from = modelType === VomoGameMicAreaModelType.gameDefault ? 'bigwin' : 'treasure'
  return (
    <>
      <span className="flex items-center gap-12">
        {responseState && identity !== UserRoomIdentity.audience && (
          <VomoIconButton
            icon="assets/images/ic_outline_close.webp"
            isTinted
            label={`${tr('Close')}: ${tr('Game')}`}
            className="size-20"
            onClick={() => closeGame(roomId, modelType)}
          />
        )}
        <VomoIconButton
          icon="assets/images/ic_outline_share.webp"
          label={tr('Share')}
          className="size-20"
          onClick={() => LinkHandle.shareInvite(from)}
        />
      </span>
      <span className="flex items-center gap-12">
        {responseState && identity === UserRoomIdentity.owner && (
          <VomoGameStatiscisSwiperWidget roomId={roomId} game={modelType} />
        )}
        <VomoIconButton
          icon="assets/images/ic_outline_minimize.webp"
          label={tr('Minimize')}
          className="size-20"
          onClick={() => roomMicAreaKeepControllerProvider().onMinimize()}
        />
      </span>
    </>
  )
}
