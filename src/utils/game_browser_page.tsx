import { overlay } from '../overlay/overlay'
import { lazyPage } from '../router/lazy_page'
import { roomManagerProvider } from '../services/room_manager/room_manager'
import { CommonUtils } from './common_utils'
import { translation } from './translate'

const TAG = 'game_Browser_Page_Tag'
const Page = lazyPage(async () => (await import('../pages/browser/vomo_game_browser_page')).VomoGameBrowserPage)

interface Options {
  /** Whose owner invites. Default the current room. */
  roomId?: string | undefined
  /** Without buttons and tips around the game. */
  isPlain?: boolean
  tag?: string
}

/** The web game that runs over a room or the lobby. There is never more than one. */
export const GameBrowserPage = {
  isExist: (): boolean => overlay.isShowing(TAG),

  /** Opens a game that wants to know the room and the language. */
  showGameBrowser(url: string, roomId?: string): void {
    const values = { roomId: roomManagerProvider().currentRoomID, language: translation.state.language }
    const query = `roomId=${values.roomId}&language=${values.language}`
    GameBrowserPage.show(`${CommonUtils.fillIn(url, values)}${url.includes('?') ? '&' : '?'}${query}`, { roomId })
  },

  /** Opens a game at exactly this address. */
  show(url: string, { roomId, isPlain, tag = TAG }: Options = {}): void {
    overlay.dismiss(TAG)
    void overlay.show((close) => <Page url={url} roomId={roomId} isPlain={isPlain} close={close} />, {
      tag,
      alignment: 'bottom',
      maskColor: 'rgb(0 0 0 / 50%)',
      clickMaskDismiss: false,
    })
  },
}
