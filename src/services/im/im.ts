import { runIsolated, type Unsubscribe } from '#/state/notifier'
import { tr } from '#/utils/translate'
import { ImError, type ImEvent, type ImSdk } from './im_sdk'
import { withStore } from './with_store'

/** A chat service, without the subscriptions: it reports events through the `ImEventHandler` that it is created with. */
export type ImService = Omit<ImSdk, 'on'>
export type ImEventHandler = (...news: ImEvent) => void

export const imServices = {
  /** Creates the official service for the deployment's application, or that of the local peer if `appID` is 0. */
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
  for (const hear of [...(listeners.get(event) ?? [])]) runIsolated(() => hear(...news))
}

/** The service of the signed-in user. Each sign-in creates a new one. */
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
  /** Creates the service. Must be called before `login`. */
  async initialise(appID) {
    if (service) return
    const next: ImService = await imServices.create(appID, (...news) => {
      if (service === next) tell(...news)
    })
    service ??= next
  },
  /** Resolves when the user is signed in, so that messages can be created. Returns undefined if they already are. */
  signedIn: () => (login.isDone ? undefined : login.ready),
  on(event, hear): Unsubscribe {
    listeners.set(event, (listeners.get(event) ?? new Set()).add(hear))
    return () => void listeners.get(event)?.delete(hear)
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
  /** Also ends a login that is still running. The next user gets another service, so nobody needs to wait for this. */
  async logout() {
    login.giveUp(new ImError(0, SIGNED_OUT))
    login = nextLogin()
    const mine = service
    service = undefined
    await mine?.logout()
  },
  /** Throws before the login, since a message needs the id of its sender. */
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
  /** A message that fails during a new sign-in is sent again after it. */
  async send(message, push) {
    const mine = await login.ready
    const answer = await mine.send(message, push)
    return answer.status === 'failed' && mine === service && !login.isDone ? sdk.send(message, push) : answer
  },
}

/** Private messages, by the deployment's service and the phone's store. */
export const im = withStore(sdk, tell)
