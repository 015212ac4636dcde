import { CommonUtils } from '#/utils/links/common_utils'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { translation } from '#/utils/translate'

/** Opens a web page about the rocket over the room. Does nothing without an address. */
export function openRocketPage(address: string | null | undefined, roomId: string): void {
  if (!address) return
  const { language } = translation.state
  GameBrowserPage.show(CommonUtils.changeToURL(address, { language, roomId }), { roomId, isPlain: true })
}
