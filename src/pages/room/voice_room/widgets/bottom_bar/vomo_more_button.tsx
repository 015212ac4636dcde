import { useState } from 'react'
import type { AppBannerModel } from '#/model/common/client_init'
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { isMarked } from '#/widgets/game_tag'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { BottomBarButton } from './bottom_bar_button'

/** The place at which a room offers its menu of games. */
const MENU = 23
/** How long a game stands on the button, and then the menu, in milliseconds. */
const [GAME_PERIOD, MENU_PERIOD] = [3000, 180_000]

/** Opens all that the room has besides. Where games are offered, it advertises the hot ones. */
export function VomoMoreButton({ roomId }: { roomId: string }) {
  const functions = functionGameControllerProvider(roomId)
  useWatch(functions)
  const isAuditing = useWatch(deviceDataProvider())?.isVersionAuditing
  const games = useWatch(appBannerProvider(GAMES)).value?.list ?? []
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
  if (hot.length) return <CustomSwiperWidget games={hot} onTap={open} />
  return (
    <BottomBarButton
      roomId={roomId}
      aria-label={tr('More')}
      data-mark="roomMore"
      picture={isPlain ? 'assets/images/ic_room_more.webp' : 'assets/images/ic_menu_new.webp'}
      golden={isPlain ? 'assets/images/ic_room_more_yellow.webp' : 'assets/images/ic_menu_new.webp'}
      onClick={open}
    />
  )
}

/** The games in turn, and then the menu for a long while. */
function CustomSwiperWidget({ games, onTap }: { games: readonly AppBannerModel[]; onTap: () => void }) {
  const [index, setIndex] = useState(0)
  const slide = { 'aria-label': tr('More'), className: 'flex size-full items-center justify-center', onClick: onTap }
  return (
    <div
      data-mark="roomMore"
      className="size-36 shrink-0 overflow-clip rounded-full bg-white/20 transition-transform active:scale-90"
    >
      <Carousel
        index={index}
        onIndexChange={setIndex}
        autoplay={index < games.length ? GAME_PERIOD : MENU_PERIOD}
        duration={300}
      >
        {games.map(({ id, pic }) => (
          <button key={id} {...slide}>
            <VomoCustomLoaderNetworkImage src={pic} size={25.2} loading="eager" className="rounded-w-6" />
          </button>
        ))}
        <button key="menu" {...slide}>
          <AssetGenImage src="assets/images/ic_menu_new.webp" className="size-36" />
        </button>
      </Carousel>
    </div>
  )
}
