/*
 * Renders the panel that offerGameHall opens as an overlay over the voice room. Its tiles come
 * from a watched banner provider, so the grid fills in when the list arrives. A tile only opens
 * the game browser and leaves the panel up, while "Start" goes through the lobby controller of the
 * given room and then closes the panel.
 */
import { functionGameControllerProvider } from '#/services/room_manager/function_game/function_game_controller'
import { VomoGameMicAreaModelType } from '#/services/room_manager/mic_area/room_mic_area_state_controller'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'

interface Props {
  /**
   * Picks the controller whose lobby is opened. It is read once, when the overlay is shown.
   */
  roomId: string
  close: () => void
}

/**
 * Shows the available games to the owner of a room. A tap on a game opens it for the owner alone. "Start" opens the
 * game lobby for everybody in the room.
 */
export function OpenGameHallWidget({ roomId, close }: Props) {
  // Without a loaded list the grid is empty, but "Start" can still be tapped, since it doesn't
  // depend on the list.
  const games = useWatch(appBannerProvider(GAMES)).value?.list ?? []
  const open = async () => {
    const isOpen = await functionGameControllerProvider(roomId).openLobby(VomoGameMicAreaModelType.gameDefault)
    // If the lobby didn't open, the panel stays, so the owner can try again.
    if (isOpen) close()
  }
  // The list takes the height that is left in the fixed-size box and scrolls by itself, so many
  // games don't push "Start" down.
  return (
    <section className="w-375 pt-safe text-white">
      <div
        className="relative flex h-500 flex-col items-center bg-[length:100%_calc(470*var(--w))] bg-no-repeat pt-15"
        style={{ backgroundImage: 'url(assets/images/icon_game_win_bg.webp)' }}
      >
        <AssetGenImage src="assets/images/icon_game_win_top_title.webp" className="h-60 w-357" />
        <VomoIconButton
          icon="assets/images/ic_outline_close.webp"
          label={tr('Close')}
          className="absolute end-50 top-0 size-30"
          isTinted
          onClick={close}
        />
        <h2 className="line-clamp-2 shrink-0 px-30 text-center font-bold sp-18">
          {tr("It's more fun to play games together！")}
        </h2>
        <ul className="mt-12 grid min-h-0 w-320 grow grid-cols-3 content-start gap-y-12 overflow-y-auto">
          {games.map(({ id, pic, name, routeUrl }) => (
            <li key={id}>
              <button
                className="flex w-full flex-col items-center gap-6 transition-[scale] active:scale-95"
                onClick={() => GameBrowserPage.showIfNone(routeUrl)}
              >
                <VomoCustomLoaderNetworkImage src={pic} size={60} className="rounded-w-12 bg-white/10" />
                <span dir="auto" className="w-full truncate px-4 sp-12">
                  {name}
                </span>
              </button>
            </li>
          ))}
        </ul>
        <button aria-label={tr('Start')} className="-mb-10 shrink-0 transition-[scale] active:scale-97" onClick={open}>
          <AssetGenImage src="assets/images/start_play_game.webp" className="h-190 w-375" />
        </button>
      </div>
    </section>
  )
}
