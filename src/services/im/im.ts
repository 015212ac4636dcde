import { runIsolated, type Unsubscribe } from '#/state/notifier'
import { tr } from '#/utils/translate'
import { ImError, type ImEvent, type ImSdk } from './im_sdk'
import { withStore } from './with_store'

/** A chat service, without the subscriptions: it reports events through the `ImEventHandler` that it is created with. */
export type ImService = Omit<ImSdk, 'on'>
export type ImEventHandler = (...news: ImEvent) => void

export const imServices = {
  /** Creates the client of the official chat service, or of the local server (`peer`) if `appID` is 0. */
  async create(appID: number, tell: ImEventHandler): Promise<ImService> {
    if (appID) return (await import('./tencent_im_service')).TencentImService.create(appID, tell)
    return new (await import('./peer_im_service')).PeerImService(tell)
  },
}

const SIGNED_OUT = 'signed out'

const listeners = new Map<string, Set<Function>>()
const tell: ImEventHandler = (event, ...news) => {
  if (event === 'userSigExpired') {
    if (!login.isDone) return // the new signature is being fetched
    login = nextLogin()
  }
  for (const listener of [...(listeners.get(event) ?? [])]) runIsolated(() => listener(...news))
}

/** The chat service of the current user. Undefined after a sign-out: the next user gets a new one. */
let service: ImService | undefined
let login = nextLogin()
function nextLogin() {
  let succeed: (service: ImService) => void = () => {}
  let giveUp: (error: ImError) => void = () => {}
  const ready = new Promise<ImService>((resolve, reject) => {
    succeed = resolve
    giveUp = reject
  })
  ready.catch(() => {}) // prevents an unhandled rejection
  return { ready, succeed, giveUp, isDone: false }
}

/** Returns a method of the service that first waits for the login. It rejects if the user signs out before that. */
const afterLogin = <M extends keyof ImService>(method: M) =>
  (async (...given: never[]) => ((await login.ready)[method] as Function)(...given)) as unknown as ImSdk[M]

const sdk: ImSdk & { initialise(appID: number): Promise<void>; signedIn(): Promise<unknown> | undefined } = {
  /** Creates the service, unless the user has one already. Must be called before `login`. */
  async initialise(appID) {
    if (service) return
    const next: ImService = await imServices.create(appID, (...news) => {
      if (service === next) tell(...news)
    })
    service ??= next
  },
  /**
   * Resolves when the chat service has accepted the login, and rejects if the user signs out before. Returns undefined
   * if the login is done already.
   */
  signedIn: () => (login.isDone ? undefined : login.ready),
  on(event, listener): Unsubscribe {
    listeners.set(event, (listeners.get(event) ?? new Set()).add(listener))
    return () => void listeners.get(event)?.delete(listener)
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
  /** Signs out, and cancels a login that is still running. Callers needn't wait: the next login uses a new service. */
  async logout() {
    login.giveUp(new ImError(0, SIGNED_OUT))
    login = nextLogin()
    const mine = service
    service = undefined
    await mine?.logout()
  },
  /** Creates a message. Throws before the login, since a message needs the id of its sender. */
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
  /** Sends a message. If it fails while an expired login is being renewed, it is sent again after that. */
  async send(message, push) {
    const mine = await login.ready
    const answer = await mine.send(message, push)
    return answer.status === 'failed' && mine === service && !login.isDone ? sdk.send(message, push) : answer
  },
}

/** Private messages. They come from the chat service, and from this phone while the service can't be reached. */
export const im = withStore(sdk, tell)
