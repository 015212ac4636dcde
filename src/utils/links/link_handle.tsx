import { envProvider } from '#/config/env'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { lazyPage } from '#/router/lazy_page'
import { integer, optional, text, withDefault } from '#/router/route'
import * as routes from '#/router/routes'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { tabIndexProvider } from '#/services/state_manager/tab_index'
import { runIsolated } from '#/state/notifier'
import { tr, translation } from '#/utils/translate'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { CommonUtils } from './common_utils'

interface OwnGames {
  isNeedOpenBigWin?: boolean
  isNeedOpenTreasure?: boolean
}

interface Invitation {
  id: number | null | undefined
  type: number
  /** How the invitation was sent. With channel 1, the opened page isn't told who invites. */
  channel: number
  /** The id of the user who invites. */
  uid: number | null | undefined
}

/** Opens links: "vomo:" links as pages of the application, web addresses in the browser page. Ignores all others. */
export const LinkHandle = {
  /** Opens a link that the user has tapped. */
  openUrl: (link: string): void => runIsolated(() => open(link, false)),

  /**
   * Opens a link from a push, a notification or a campaign. If its page is on the screen already, the page is replaced.
   * Such links can't open the security settings.
   */
  openUrlFromProvider: (link: string): void => runIsolated(() => open(link, true)),

  /** Opens the web page for inviting others. `from` tells that page where the user has opened it. */
  shareInvite(from: 'bigwin' | 'treasure' | 'square' | 'lobby'): void {
    const uid = `${authenticationUIDProvider().value ?? 0}`
    const webviewinfo = JSON.stringify({ hideAppBar: 1 })
    LinkHandle.openUrl(CommonUtils.changeToURL(envProvider().state.agentInviteUrl, { from, uid, webviewinfo }))
  },

  /**
   * Takes the user to their own room, and opens the chosen games there. If they have no room, shows the sheet to create
   * one.
   */
  async enterOwnRoom(games: OwnGames = {}): Promise<void> {
    if ((await roomManagerProvider().enterOwnRoom(games)) === false)
      void VomoBottomFloatDialog.show((close) => <VomoCreateRoomPage close={close} />, 'h-650', {
        title: tr('Create room'),
        tag: 'home_create_room',
        showBack: false,
        showMore: false,
      })
  },

  /** Opens one of our web pages without a title bar, as they have their own. Resolves when the page closes. */
  openOwnPage(address: string, parameters: Readonly<Record<string, string>> = {}): Promise<unknown> {
    const url = CommonUtils.changeToURL(address, { language: translation.state.language, ...parameters })
    return router.push(routes.BrowserPageRoute({ url, hiddenAppBar: true }))
  },

  /** Opens the web page about an invitation to become an agent, a host or a BD. */
  openInvitation({ id, type, channel, uid }: Invitation, from = 'imsysteminvite'): void {
    const inviter = channel !== 1 && { uid: `${uid ?? ''}` }
    const parameters = { id: `${id ?? ''}`, type: `${type}`, channel: `${channel}`, from, ...inviter }
    void LinkHandle.openOwnPage(envProvider().state.agentUrl, parameters)
  },

  /** Opens one of our own web pages in a sheet at the bottom of the screen. Resolves when it closes. */
  pushWebViewSheet(address: string, parameters: Readonly<Record<string, string>> = {}): Promise<void> {
    const url = CommonUtils.changeToURL(address, { language: translation.state.language, ...parameters })
    return overlay.show((close) => <WebViewSheet url={url} close={close} />, { alignment: 'bottom' })
  },

  openCustomerService(): void {
    const webviewinfo = JSON.stringify({ useInappPage: 1 })
    LinkHandle.openUrl(CommonUtils.changeToURL(customerServiceUrl(), { isAllPage: '1', webviewinfo }))
  },
}

/** Returns a click handler that opens the link, or undefined if there is no link. */
export const linkOpener = (link: string | null | undefined) => (link ? () => LinkHandle.openUrl(link) : undefined)

/** Returns the address of our support page. It exists in Arabic and Turkish; other languages get the default page. */
export function customerServiceUrl(): string {
  const { language } = translation.state
  const page = language === 'ar' || language === 'tr' ? language : 'index'
  return `${envProvider().state.webRootUrl}/h5/custom-service/${page}.html`
}

/** Parses an address. Returns undefined if it is invalid. */
export const parseLink = (link: string): URL | undefined => {
  try {
    return new URL(link)
  } catch {}
}

function open(link: string, isFromOutside: boolean): void {
  const url = parseLink(link)
  if (url?.protocol === 'vomo:') openPage(url, isFromOutside)
  else if (url && /^https?:$/.test(url.protocol))
    void router.push(
      routes.BrowserPageRoute({
        url: `${link}${link.includes('=') ? '&' : '?'}language=${translation.state.language}`,
      }),
    )
}

/**
 * Opens the page that the last path segment names, and ignores unknown names. Throws before any change if a parameter
 * is missing or invalid.
 */
function openPage({ pathname, search, searchParams: query }: URL, isFromOutside: boolean): void {
  const segment = pathname.slice(pathname.lastIndexOf('/') + 1)
  if (segment === 'main') showTab(text.read(query.getAll('tab'), 'tab'))
  else if (segment === 'voice-room') enterRoom(query)
  else if (segment.startsWith('show_game_play')) void followToOwnRoom(query, isFromOutside)
  else if (segment.startsWith('game_square')) void openGameSquare()
  else {
    const location = locationOf(segment, search, isFromOutside)
    const isThere = isFromOutside && router.currentRoutePath === segment
    if (location) void router[isThere ? 'replace' : segment === 'daily-reward' ? 'go' : 'push'](location)
  }
}

/** Returns the path of the page that a segment names, or undefined if there is none or links may not open it. */
function locationOf(segment: string, search: string, isFromOutside: boolean): string | undefined {
  if (segment === 'me-vip') return routes.VomoVipPageRoute()
  if (segment === 'me-set-account-security' && isFromOutside) return undefined
  if (segment.startsWith('send_prop')) {
    const number = integer.read([segment.slice('send_prop'.length)], 'send_prop')
    return routes.MeBackPackPageRoute({ initialIndex: Math.max(0, number - 1) })
  }
  const route = Object.values(routes).find(({ path, isLinked }) => isLinked && path.endsWith(`/${segment}`))
  return route && route.path + search
}

/** Opens the game square if the server offers it to the user. */
const openGameSquare = async () =>
  (await import('#/pages/main/sub_pages/game_square/open_game_square')).openGameSquare()

function showTab(tab: string): void {
  tabIndexProvider().state = optional(integer).read([tab], 'tab') ?? 0
  router.go(routes.MainPageRoute())
}

const isOne = (query: URLSearchParams, key: string) => query.get(key) === '1'

function enterRoom(query: URLSearchParams): void {
  const fromUid = withDefault(integer, 0).read(query.getAll('uid'), 'uid')
  const roomId = query.get('roomId')
  const isShowInviteTips = !query.has('showInviteTips') || isOne(query, 'showInviteTips')
  if (roomId)
    void roomManagerProvider().tryEnterRoom(roomId, { fromUid, gameURL: query.get('gameUrl') ?? '', isShowInviteTips })
}

const VomoCreateRoomPage = lazyPage(
  async () => (await import('#/pages/room/voice_room/vomo_create_room_page')).VomoCreateRoomPage,
)

const WebViewSheet = lazyPage(async () => (await import('#/pages/browser/web_view_sheet')).WebViewSheet)

/**
 * Takes the user to their own room. If the link also starts a game there, the user must confirm first, since anybody
 * can send such a link. If they refuse, nothing happens.
 */
async function followToOwnRoom(query: URLSearchParams, isFromOutside: boolean): Promise<void> {
  const games = {
    isNeedOpenBigWin: isOne(query, 'openBigWin'),
    isNeedOpenTreasure: !isFromOutside && isOne(query, 'openTreasure'),
  }
  if (games.isNeedOpenBigWin || games.isNeedOpenTreasure) {
    const { VomoGeneralDialog } = await import('#/widgets/dialogs/vomo_general_dialog')
    if (!(await VomoGeneralDialog.ask({ headline: tr('Start the game in your room?') }))) return
  }
  LinkHandle.enterOwnRoom(games)
}
