import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { CommonUtils } from './common_utils'

const TAG = 'game_Browser_Page_Tag'
const Page = lazyPage(async () => (await import('#/pages/browser/vomo_game_browser_page')).VomoGameBrowserPage)

interface Options {
  /** The room whose owner is shown as the one who invites to the game. Default: the current room. */
  roomId?: string | undefined
  /** Opens the page over a running game instead of replacing it, without the buttons and tips around a game. */
  isPlain?: boolean
}

let running = ''

/** Opens web games in a dialog over a room or the lobby. Only one game can run at a time. */
export const GameBrowserPage = {
  isExist: (): boolean => overlay.isShowing(TAG),

  /** Opens a game in place of a running one. Adds the current room and the language to its address. */
  showGameBrowser(url: string, roomId?: string): void {
    const values = { roomId: roomManagerProvider().currentRoomID, language: translation.state.language }
    const query = `roomId=${values.roomId}&language=${values.language}`
    GameBrowserPage.show(`${CommonUtils.fillIn(url, values)}${url.includes('?') ? '&' : '?'}${query}`, { roomId })
  },

  /** Opens a game like `showGameBrowser`, but does nothing if another game is running. */
  showIfNone(url: string | null | undefined, roomId?: string): void {
    if (!GameBrowserPage.isExist()) GameBrowserPage.showGameBrowser(url ?? '', roomId)
  },

  /** Opens a game at exactly this address, in place of another game. Does nothing if the same one is running. */
  show(url: string, { roomId, isPlain }: Options = {}): void {
    if (!isPlain) {
      if (GameBrowserPage.isExist() && url === running) return
      overlay.dismiss(TAG)
      running = url
    }
    if (/^https?:/.test(url))
      void overlay.show((close) => <Page url={url} roomId={roomId} isPlain={isPlain} close={close} />, {
        tag: isPlain ? undefined : TAG,
        alignment: 'bottom',
        maskColor: 'rgb(0 0 0 / 50%)',
        clickMaskDismiss: false,
      })
    else showCenterToast(tr('Unable to open URL'))
  },
}
