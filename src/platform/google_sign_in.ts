import { isNative } from './native'

export interface GoogleSignIn {
  /**
   * Lets the user choose a Google account. Returns a token with which our servers verify the account, or undefined if
   * the user cancels.
   */
  signIn(): Promise<string | undefined>
  /** Forgets the account, so that the user can choose another one at the next sign-in. */
  signOut(): Promise<void>
}

/** Browsers are for development only. There, every sign-in uses the same test account of the local servers. */
const browserSignIn: GoogleSignIn = {
  signIn: async () => 'somebody@example.com',
  async signOut() {},
}

const plugin = () => import('@capgo/capacitor-social-login')
const capacitorSignIn: GoogleSignIn = {
  async signIn() {
    const { SocialLogin } = await plugin()
    await SocialLogin.initialize({ google: { webClientId: import.meta.env.GOOGLE_CLIENT_ID } })
    const answer = await SocialLogin.login({ provider: 'google', options: {} }).catch((error: Error) => {
      if (!/cancel/i.test(error.message)) throw error
    })
    if (!answer) return undefined
    const { result } = answer
    if (result.responseType === 'offline' || !result.idToken) throw new Error('Google returned no token')
    return result.idToken
  },
  signOut: async () => (await plugin()).SocialLogin.logout({ provider: 'google' }),
}

export const googleSignIn = isNative ? capacitorSignIn : browserSignIn
