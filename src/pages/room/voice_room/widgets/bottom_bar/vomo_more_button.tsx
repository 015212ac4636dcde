import { useState } from 'react'
import type { AppBannerModel } from '#/model/common/client_init'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { goldenRoomProvider } from '#/services/room_manager/golden_room'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { isMarked } from '#/widgets/game_tag'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'

/** Position number of this button. `isContain` tells whether the server offers a games menu there. */
const MENU = 23
/** Milliseconds for which the button shows each game, and then the menu icon. */
const [GAME_PERIOD, MENU_PERIOD] = [3000, 180_000]

/**
 * Opens the sheet with all tools of the room. If the server offers a games menu here, the button shows a menu icon, and
 * alternates it with the games that are marked as hot or new.
 */
export function VomoMoreButton({ roomId }: { roomId: string }) {
  const functions = functionGameControllerProvider(roomId)
  useWatch(functions)
  const isGolden = useWatch(goldenRoomProvider(roomId))
  const isAuditing = useWatch(deviceDataProvider())?.isVersionAuditing
  const games = useWatch(appBannerProvider(GAMES, roomId)).value?.list ?? []
  const open = async () => {
    const { VomoVoiceRoomBasicToolsDialog } = await import(
      '#/pages/room/widgets/tools/vomo_voice_room_basic_tools_dialog'
    )
    VomoVoiceRoomBasicToolsDialog.show(roomId)
  }
  const isPlain =
    isAuditing ||
    !functions.isContain(VomoGameMicAreaModelType.gameMenu, MENU) ||
    deviceDataProvider().isContainWithMyUID()
  const hot = isPlain ? [] : games.filter(({ tagList }) => isMarked(tagList))
  const plain = isGolden ? 'assets/images/ic_room_more_yellow.webp' : 'assets/images/ic_room_more.webp'
  return (
    // One button around all pictures, since the picture may change during a tap.
    <button
      aria-label={tr('More')}
      data-mark="roomMore"
      className="reach size-36 shrink-0 transition-transform active:scale-90"
      onClick={open}
    >
      {hot.length ? (
        <CustomSwiperWidget games={hot} />
      ) : (
        <AssetGenImage src={isPlain ? plain : 'assets/images/ic_menu_new.webp'} className="size-36" />
      )}
    </button>
  )
}

/** Shows each game for 3 seconds, and then the menu icon for 3 minutes. */
function CustomSwiperWidget({ games }: { games: readonly AppBannerModel[] }) {
  const [index, setIndex] = useState(0)
  return (
    <div className="size-36 overflow-clip rounded-full bg-white/20">
      <Carousel
        index={index}
        onIndexChange={setIndex}
        autoplay={index < games.length ? GAME_PERIOD : MENU_PERIOD}
        duration={300}
      >
        {games.map(({ id, pic }) => (
          <div key={id} className="flex size-full items-center justify-center">
            <VomoCustomLoaderNetworkImage src={pic} size={25.2} loading="eager" className="rounded-w-6" />
          </div>
        ))}
        <AssetGenImage key="menu" src="assets/images/ic_menu_new.webp" className="size-36" />
      </Carousel>
    </div>
  )
}
