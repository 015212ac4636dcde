import { CancelledError } from '#/overlay/overlay'
import { attribution } from '#/platform/attribution'
import { crashReporter } from '#/platform/crash_reporter'
import { protectedStorage } from '#/platform/storage'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'

let login = new AbortController()
/** Returns a signal that is aborted when the current login ends. It stops everything that was started for this user. */
export const loginSignal = (): AbortSignal => login.signal
const endLogin = () => {
  login.abort(new CancelledError())
  login = new AbortController()
}

/**
 * Id of the signed-in user; 0 if there is none. Listeners are notified at every sign-in, even if the same user signs in
 * again.
 */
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

/** Returns whether this is the id of the signed-in user. */
export const isMe = (uid: unknown): boolean => !!uid && uid === authenticationUIDProvider().value

const logStorageFailure = (error: unknown) => Logger.user('login_not_stored', 'AuthenticationToken', error)

/** The login token; empty if there is none. It is stored only in the protected storage, and never logged. */
export class AuthenticationToken extends AsyncStateObject<string> {
  async build(): Promise<string> {
    try {
      const token = (await protectedStorage.get('last_login_token')) ?? ''
      return /^[!-~]{1,4000}$/.test(token) ? token : '' // a header can't contain other characters
    } catch (error) {
      Logger.user('auto_login_failed', 'AuthenticationToken.build error', error)
      return ''
    }
  }

  async set(token: string): Promise<void> {
    // If the token can't be stored, the login lasts only until a restart.
    await protectedStorage.set('last_login_token', token).catch(logStorageFailure)
    this.value = token
  }

  async clean(): Promise<void> {
    this.value = ''
    await this.unstore()
  }

  /** Deletes the stored token, so that a restart signs the user out. Requests can still use the one in memory. */
  async unstore(): Promise<void> {
    await protectedStorage.remove('last_login_token').catch(logStorageFailure)
  }
}
export const authenticationTokenProvider = AuthenticationToken.provider('authenticationTokenProvider', {
  ofPhone: true,
})

/** Whether the user is signed in. False from the very start of a sign-out, while their id and token still exist. */
export class AuthenticationIsLogin extends StateObject<boolean> {
  build(): boolean {
    return false
  }
}
export const authenticationIsLoginProvider = AuthenticationIsLogin.provider('authenticationIsLoginProvider', {
  ofPhone: true,
})
