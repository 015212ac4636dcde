import { overlay } from '#/overlay/overlay'
import { lazyPage } from '#/router/lazy_page'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr, translation } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'
import { CommonUtils } from './common_utils'

const TAG = 'game_Browser_Page_Tag'
const Page = lazyPage(async () => (await import('#/pages/browser/vomo_game_browser_page')).VomoGameBrowserPage)

interface Options {
  /** Whose owner invites. Default the current room. */
  roomId?: string | undefined
  /** A page beside the game, without buttons and tips around it. */
  isPlain?: boolean
}

let running = ''

/** The web game that runs over a room or the lobby. There is never more than one. */
export const GameBrowserPage = {
  isExist: (): boolean => overlay.isShowing(TAG),

  /** Opens a game that wants to know the room and the language. */
  showGameBrowser(url: string, roomId?: string): void {
    const values = { roomId: roomManagerProvider().currentRoomID, language: translation.state.language }
    const query = `roomId=${values.roomId}&language=${values.language}`
    GameBrowserPage.show(`${CommonUtils.fillIn(url, values)}${url.includes('?') ? '&' : '?'}${query}`, { roomId })
  },

  /** The same, but leaves a game alone that is open. */
  showIfNone(url: string | null | undefined, roomId?: string): void {
    if (!GameBrowserPage.isExist()) GameBrowserPage.showGameBrowser(url ?? '', roomId)
  },

  /** Opens a game at exactly this address. The one that runs there goes on. */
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
