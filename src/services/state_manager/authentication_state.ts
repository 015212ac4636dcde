import { CancelledError } from '#/overlay/overlay'
import { attribution } from '#/platform/attribution'
import { crashReporter } from '#/platform/crash_reporter'
import { protectedStorage } from '#/platform/storage'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'

let login = new AbortController()
/** Aborted when the login ends under which it was asked for. All that was begun in a user's name ends with it. */
export const loginSignal = (): AbortSignal => login.signal
const endLogin = () => {
  login.abort(new CancelledError())
  login = new AbortController()
}

/** The signed-in user's id; 0 for none. Set at every sign-in, also at one of the same user. */
export class AuthenticationUID extends AsyncStateObject<number> {
  async build(): Promise<number> {
    const uid = await SpUtil.getInt('last_login_uid')
    crashReporter.setUserIdentifier(`${uid}`)
    authenticationIsLoginProvider().state = uid !== 0
    return uid
  }

  async set(uid: number): Promise<void> {
    await SpUtil.setInt('last_login_uid', uid)
    endLogin()
    authenticationIsLoginProvider().state = true
    this.value = uid
    StateObject.resetForNextUser(new CancelledError())
    crashReporter.setUserIdentifier(`${uid}`)
    attribution.setUserID(`${uid}`)
  }

  async clean(): Promise<void> {
    endLogin()
    this.value = 0
    crashReporter.setUserIdentifier('')
    attribution.setUserID('')
    await SpUtil.removeKey('last_login_uid')
  }
}
export const authenticationUIDProvider = AuthenticationUID.provider('authenticationUIDProvider', { ofPhone: true })

/** Whether this is the signed-in user. */
export const isMe = (uid: unknown): boolean => !!uid && uid === authenticationUIDProvider().value

const logStorageFailure = (error: unknown) => Logger.user('login_not_stored', 'AuthenticationToken', error)

/** The login token; empty for none. It stands in the protected storage only, and never in the log. */
export class AuthenticationToken extends AsyncStateObject<string> {
  async build(): Promise<string> {
    try {
      const token = (await protectedStorage.get('last_login_token')) ?? ''
      return /^[!-~]{1,4000}$/.test(token) ? token : '' // no header takes any other
    } catch (error) {
      Logger.user('auto_login_failed', 'AuthenticationToken.build error', error)
      return ''
    }
  }

  async set(token: string): Promise<void> {
    await protectedStorage.set('last_login_token', token).catch(logStorageFailure) // it holds for this run
    this.value = token
  }

  async clean(): Promise<void> {
    this.value = ''
    await this.unstore()
  }

  /** Ends the login at the next start. Until then the server can still be told. */
  async unstore(): Promise<void> {
    await protectedStorage.remove('last_login_token').catch(logStorageFailure)
  }
}
export const authenticationTokenProvider = AuthenticationToken.provider('authenticationTokenProvider', {
  ofPhone: true,
})

/** Whether a sign-in holds. A ban or a logout ends it before anything else. */
export class AuthenticationIsLogin extends StateObject<boolean> {
  build(): boolean {
    return false
  }
}
export const authenticationIsLoginProvider = AuthenticationIsLogin.provider('authenticationIsLoginProvider', {
  ofPhone: true,
})
