import { attempt, type End } from '#/state/notifier'
import { tr } from '#/utils/translate'
import { ImError, type ImNews, type ImSdk } from './im_sdk'
import { withStore } from './with_store'

/** What differs from one service to another. It tells its news through the function that it is made with. */
export type ImService = Omit<ImSdk, 'on'>
export type TellImNews = (...news: ImNews) => void

export const imServices = {
  /** The service in which the server has an application, or without one that of the local peer. */
  async create(appID: number, tell: TellImNews): Promise<ImService> {
    if (appID) return (await import('./tencent_im_service')).TencentImService.create(appID, tell)
    return new (await import('./peer_im_service')).PeerImService(tell)
  },
}

const SIGNED_OUT = 'signed out'

const hearers = new Map<string, Set<Function>>()
const tell: TellImNews = (event, ...news) => {
  if (event === 'userSigExpired') {
    if (!login.isDone) return // another signature is on its way
    login = nextLogin()
  }
  for (const hear of [...(hearers.get(event) ?? [])]) attempt(() => hear(...news))
}

/** One for each user who signs in. */
let service: ImService | undefined
let login = nextLogin()
function nextLogin() {
  let succeed: (service: ImService) => void = () => {}
  let giveUp: (error: ImError) => void = () => {}
  const ready = new Promise<ImService>((resolve, reject) => {
    succeed = resolve
    giveUp = reject
  })
  ready.catch(() => {}) // nobody may be waiting
  return { ready, succeed, giveUp, isDone: false }
}

/** A call that waits for the login, and fails when the user signs out before it. */
const afterLogin = <M extends keyof ImService>(method: M) =>
  (async (...given: never[]) => ((await login.ready)[method] as Function)(...given)) as unknown as ImSdk[M]

const sdk: ImSdk & { initialise(appID: number): Promise<void>; signedIn(): Promise<unknown> | undefined } = {
  /** Chooses the service, before the login. */
  async initialise(appID) {
    if (service) return
    const next: ImService = await imServices.create(appID, (...news) => {
      if (service === next) tell(...news)
    })
    service ??= next
  },
  /** Comes with the login, and is nothing after it. A message can be made from then on. */
  signedIn: () => (login.isDone ? undefined : login.ready),
  on(event, hear): End {
    hearers.set(event, (hearers.get(event) ?? new Set()).add(hear))
    return () => void hearers.get(event)?.delete(hear)
  },
  async login(userID, userSig) {
    const mine = service!
    const done = mine.login(userID, userSig).then(() => {
      if (mine !== service) return void mine.logout()
      login.succeed(mine)
      login.isDone = true
      tell('signedIn')
    })
    await Promise.race([done, login.ready])
  },
  /** Nobody waits for it, nor for a login that still runs: the next user has a service of his own. */
  async logout() {
    login.giveUp(new ImError(0, SIGNED_OUT))
    login = nextLogin()
    const mine = service
    service = undefined
    await mine?.logout()
  },
  /** Fails before the login, for the message needs its writer. */
  create(userID, element) {
    if (!login.isDone) throw new ImError(0, tr('Network abnormality, please try again later'))
    return service!.create(userID, element)
  },
  conversations: afterLogin('conversations'),
  deleteConversation: afterLogin('deleteConversation'),
  setPinned: afterLogin('setPinned'),
  setMuted: afterLogin('setMuted'),
  totalUnread: afterLogin('totalUnread'),
  markRead: afterLogin('markRead'),
  history: afterLogin('history'),
  /** What fails while the user signs in anew goes once more after that. */
  async send(message, push) {
    const mine = await login.ready
    const answer = await mine.send(message, push)
    return answer.status === 'failed' && mine === service && !login.isDone ? sdk.send(message, push) : answer
  },
}

/** Private messages, whichever service carries them. */
export const im = withStore(sdk, tell)
