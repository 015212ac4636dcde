import { crashReporter } from '../../platform/crash_reporter'
import { protectedStorage } from '../../platform/storage'
import { AsyncStateObject } from '../../state/state_object'
import { SpUtil } from '../../utils/sp_util'

/** The signed-in user's id; 0 for none. */
export class AuthenticationUID extends AsyncStateObject<number> {
  async build(): Promise<number> {
    const uid = await SpUtil.getInt('last_login_uid')
    crashReporter.setUserIdentifier(`${uid}`)
    return uid
  }

  async set(uid: number): Promise<void> {
    authenticationIsLoginProvider().value = true
    await SpUtil.setInt('last_login_uid', uid)
    this.value = uid
    crashReporter.setUserIdentifier(`${uid}`)
  }

  async clean(): Promise<void> {
    await SpUtil.removeKey('last_login_uid')
    this.value = 0
  }
}
export const authenticationUIDProvider = AuthenticationUID.provider('authenticationUIDProvider', { keepAlive: true })

/** The login token; empty for none. It stands in the protected storage only, and never in the log. */
export class AuthenticationToken extends AsyncStateObject<string> {
  async build(): Promise<string> {
    return (await protectedStorage.get('last_login_token')) ?? ''
  }

  async set(token: string): Promise<void> {
    await protectedStorage.set('last_login_token', token)
    this.value = token
  }

  async clean(): Promise<void> {
    await protectedStorage.remove('last_login_token')
    this.value = ''
  }
}
export const authenticationTokenProvider = AuthenticationToken.provider('authenticationTokenProvider', {
  keepAlive: true,
})

/** Whether a user has signed in during this run. */
export class AuthenticationIsLogin extends AsyncStateObject<boolean> {
  build(): boolean {
    return false
  }
}
export const authenticationIsLoginProvider = AuthenticationIsLogin.provider('authenticationIsLoginProvider', {
  keepAlive: true,
})
