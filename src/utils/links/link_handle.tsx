import { envProvider } from '#/config/env'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { lazyPage } from '#/router/lazy_page'
import { integer, optional, or, text } from '#/router/route'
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
  /** The way on which it was made. */
  channel: number
  /** Who invites. */
  uid: number | null | undefined
}

/** Where links lead: those of the application's own scheme to its pages, web addresses to the browser page, others nowhere. */
export const LinkHandle = {
  /** After a tap. */
  openUrl: (link: string): void => runIsolated(() => open(link, false)),

  /** After a push, a notification or a campaign. A page that is on the screen already gives way to its successor. */
  openUrlFromProvider: (link: string): void => runIsolated(() => open(link, true)),

  /** The page on which the user invites others, from one of four places. */
  shareInvite(from: 'bigwin' | 'treasure' | 'square' | 'lobby'): void {
    const uid = `${authenticationUIDProvider().value ?? 0}`
    const webviewinfo = JSON.stringify({ hideAppBar: 1 })
    LinkHandle.openUrl(CommonUtils.changeToURL(envProvider().state.agentInviteUrl, { from, uid, webviewinfo }))
  },

  /** The user's own room, maybe with a game, or the sheet that makes one. */
  async enterOwnRoom(games: OwnGames = {}): Promise<void> {
    if ((await roomManagerProvider().enterOwnRoom(games)) === false)
      void VomoBottomFloatDialog.show((close) => <VomoCreateRoomPage close={close} />, 'h-650', {
        title: tr('Create room'),
        tag: 'home_create_room',
        showBack: false,
        showMore: false,
      })
  },

  /** One of our own web pages, which have the language and a title bar of their own. Settles when it closes. */
  openOwnPage(address: string, parameters: Readonly<Record<string, string>> = {}): Promise<unknown> {
    const url = CommonUtils.changeToURL(address, { language: translation.state.language, ...parameters })
    return router.push(routes.BrowserPageRoute({ url, hiddenAppBar: true }))
  },

  /** What an invitation to become an agent, a host or a BD promises. */
  openInvitation({ id, type, channel, uid }: Invitation, from = 'imsysteminvite'): void {
    const inviter = channel !== 1 && { uid: `${uid ?? ''}` }
    const parameters = { id: `${id ?? ''}`, type: `${type}`, channel: `${channel}`, from, ...inviter }
    void LinkHandle.openOwnPage(envProvider().state.agentUrl, parameters)
  },

  /** One of our own web pages over the lower half of the screen. Settles when it closes. */
  pushWebViewSheet(address: string, parameters: Readonly<Record<string, string>> = {}): Promise<void> {
    const url = CommonUtils.changeToURL(address, { language: translation.state.language, ...parameters })
    return overlay.show((close) => <WebViewSheet url={url} close={close} />, { alignment: 'bottom' })
  },

  openCustomerService(): void {
    const webviewinfo = JSON.stringify({ useInappPage: 1 })
    LinkHandle.openUrl(CommonUtils.changeToURL(customerServiceUrl(), { isAllPage: '1', webviewinfo }))
  },
}

/** What a tap does that follows a link, if there is one. */
export const opening = (link: string | null | undefined) => (link ? () => LinkHandle.openUrl(link) : undefined)

/** The web page of our support. */
export function customerServiceUrl(): string {
  const { language } = translation.state
  const page = language === 'ar' || language === 'tr' ? language : 'index'
  return `${envProvider().state.webRootUrl}/h5/custom-service/${page}.html`
}

/** The parser of the standard, without its errors. */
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

/** Acts on the last segment of the path. A parameter that is missing or malformed throws before anything has happened. */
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

/** The page that a segment stands for, if links may open it. */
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

/** Only where the server offers it. */
const openGameSquare = async () =>
  (await import('#/pages/main/sub_pages/game_square/open_game_square')).openGameSquare()

function showTab(tab: string): void {
  tabIndexProvider().state = optional(integer).read([tab], 'tab') ?? 0
  router.go(routes.MainPageRoute())
}

const isOne = (query: URLSearchParams, key: string) => query.get(key) === '1'

function enterRoom(query: URLSearchParams): void {
  const fromUid = or(integer, 0).read(query.getAll('uid'), 'uid')
  const roomId = query.get('roomId')
  const isShowInviteTips = !query.has('showInviteTips') || isOne(query, 'showInviteTips')
  if (roomId)
    void roomManagerProvider().tryEnterRoom(roomId, { fromUid, gameURL: query.get('gameUrl') ?? '', isShowInviteTips })
}

const VomoCreateRoomPage = lazyPage(
  async () => (await import('#/pages/room/voice_room/vomo_create_room_page')).VomoCreateRoomPage,
)

const WebViewSheet = lazyPage(async () => (await import('#/pages/browser/web_view_sheet')).WebViewSheet)

/** Somebody else's link starts no game without a question. */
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
