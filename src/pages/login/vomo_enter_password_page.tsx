/*
 * Renders the password step of signing in, registering, resetting a password and binding a phone
 * number. The typed password and its visibility are local state, while the phone number, the mode
 * and an optional verification code arrive as props. On submit, a new password is first checked
 * for characters that can be encrypted, then one action is started according to `bind` and the
 * mode. The actions are not awaited here, so the page itself handles neither their results nor the
 * navigation that follows.
 */
import { useState } from 'react'
import { EnterPasswordType } from '#/router/sms_code'
import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { CryptUtil } from '#/utils/crypt_util'
import { tr } from '#/utils/translate'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { showCenterToast } from '#/widgets/vomo_toast'
import { bindPhone } from './vomo_enter_code_controller'
import { forgetPassword, resetPassword, setPassword } from './vomo_enter_password_controller'
import { VomoLoginForm } from './vomo_login_form'

interface Props {
  areaCode: string
  phone: string
  /** Verification code that the server needs to replace a forgotten password. */
  code?: string
  enterPasswordType: EnterPasswordType
  countryCode: string
  /** Whether the password is for a phone number that the signed-in user binds to their account. */
  bind: boolean
}

/**
 * `SHORTEST` disables the button, so 5 characters keep it disabled and 6 enable it. `LONGEST` caps
 * the input through `maxLength`. The hint below repeats both numbers as text, so all three places
 * must change together.
 */
const [SHORTEST, LONGEST] = [6, 20]

/** Page to enter the password of an account, or to choose a new one. */
export function VomoEnterPasswordPage({ areaCode, phone, code, enterPasswordType, countryCode, bind }: Props) {
  const [password, setPass] = useState('')
  const [isShown, setShown] = useState(false)
  const isLogin = enterPasswordType === EnterPasswordType.login
  // Looked up by `enterPasswordType`, so each mode needs a key here. The line break in the login
  // title shows because the heading in `VomoLoginForm` uses `whitespace-pre-line`.
  const titles = {
    login: tr('Enter your\npassword'),
    register: tr('Create your password'),
    reset: tr('Reset your password'),
  }
  // The order of the branches matters: `bind` is tested before the mode, so a password for binding
  // goes to `bindPhone` whatever `enterPasswordType` says. The character check skips the login
  // mode, where the password already exists. `resetPassword` runs only with a code.
  const submit = () => {
    if (!isLogin && !CryptUtil.canEncrypt(password))
      showCenterToast(tr('Use only English letters, digits and signs in your password'))
    else if (bind) void bindPhone(areaCode, phone, password)
    else if (isLogin) void AuthenticationController.loginWithPassword(areaCode, phone, password)
    else if (enterPasswordType === EnterPasswordType.register) void setPassword(areaCode, phone, password, countryCode)
    else if (code) void resetPassword(areaCode, phone, password, code)
  }
  // With `onBack` false, the back button closes the page; when registering or resetting outside of
  // binding, it logs out instead. The hidden input gives password managers the user name that
  // belongs to the password, and the form's autofocus skips it.
  return (
    <VomoLoginForm
      title={titles[enterPasswordType]}
      onBack={!bind && !isLogin && AuthenticationController.logout}
      onSubmit={submit}
    >
      {!isLogin && <p className="mt-12 sp-14">{tr('Your password must have 6-20 characters')}</p>}
      <div className="mt-24 flex h-48 shrink-0 items-center rounded-w-30 bg-white/10 px-16 sp-16">
        <input hidden readOnly autoComplete="username" value={`+${areaCode}${phone}`} />
        <input
          type={isShown ? 'text' : 'password'}
          value={password}
          maxLength={LONGEST}
          autoComplete={isLogin ? 'current-password' : 'new-password'}
          placeholder={tr('Enter password')}
          className="min-w-0 grow self-stretch bg-transparent outline-none placeholder:text-white/60"
          onChange={(event) => setPass(event.target.value)}
        />
        <VomoIconButton
          icon={isShown ? 'assets/images/ic_outline_show.webp' : 'assets/images/ic_outline_hide.webp'}
          label={tr('Show password')}
          aria-pressed={isShown}
          className="size-24"
          onClick={() => setShown(!isShown)}
        />
      </div>
      {isLogin && (
        <button
          type="button"
          className="mt-4 self-end p-8 text-white/60 sp-14"
          onClick={() => forgetPassword(areaCode, phone, countryCode)}
        >
          {tr('Forget Password')}
        </button>
      )}
      <VomoGoldButton className="mt-32" disabled={password.length < SHORTEST}>
        {tr('Next')}
      </VomoGoldButton>
    </VomoLoginForm>
  )
}
