import { useState } from 'react'
import type { EnterPasswordType } from '../../router/sms_code'
import { AuthenticationController } from '../../services/state_manager/authentication_controller'
import { tr } from '../../utils/translate'
import { AssetGenImage } from '../../widgets/asset_gen_image'
import { VomoCommonBGView } from '../../widgets/vomo_common_bg_view'
import { VomoGoldButton } from '../../widgets/vomo_gold_button'
import { VomoSimpleAppBar } from '../../widgets/vomo_simple_app_bar'

interface Props {
  areaCode: string
  phone: string
  code?: string
  enterPasswordType: EnterPasswordType
  countryCode: string
  bind: boolean
}

/** Takes the password of an account. */
export function VomoEnterPasswordPage({ areaCode, phone }: Props) {
  const [password, setPassword] = useState('')
  const [isShown, setShown] = useState(false)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar />
      <form
        className="flex flex-col px-16 pt-16"
        onSubmit={(event) => {
          event.preventDefault()
          void AuthenticationController.loginWithPassword(areaCode, phone, password)
        }}
      >
        <h1 className="font-semibold sp-20">
          {tr('Enter your')}
          <br />
          {tr('password')}
        </h1>
        <div className="mt-24 mb-32 flex h-48 items-center rounded-w-30 bg-white/10 px-16 sp-16">
          <input
            type={isShown ? 'text' : 'password'}
            value={password}
            maxLength={20}
            autoComplete="current-password"
            placeholder={tr('Enter password')}
            className="min-w-0 grow bg-transparent outline-none placeholder:text-white/40"
            onChange={(event) => setPassword(event.target.value)}
          />
          <button
            type="button"
            aria-pressed={isShown}
            aria-label={tr('Enter password')}
            onClick={() => setShown(!isShown)}
          >
            <AssetGenImage
              src={isShown ? 'assets/images/ic_outline_show.webp' : 'assets/images/ic_outline_hide.webp'}
              className="size-24"
            />
          </button>
        </div>
        <VomoGoldButton disabled={password.length < 6}>{tr('Next')}</VomoGoldButton>
      </form>
    </VomoCommonBGView>
  )
}
