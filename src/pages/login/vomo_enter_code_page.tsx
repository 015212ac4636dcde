import { useRef, useState } from 'react'
import { GetSMSPurpose } from '#/model/login/login'
import { GetSMSType, UseCodePurpose } from '#/router/sms_code'
import { digitsIn } from '#/utils/text/digits_in'
import { type Text, tr } from '#/utils/translate'
import { useCountdown } from '#/widgets/use_countdown'
import { type CodeUse, requestCode, verifyCode, verifyCodeBind } from './vomo_enter_code_controller'
import { VomoLoginForm } from './vomo_login_form'

interface Props extends CodeUse {
  getSMSType: GetSMSType
  bind: boolean
}

const LENGTH = 4
const sent: Partial<Record<GetSMSType, Text>> = {
  [GetSMSType.sms]: 'Verification code has been sent to your mobile number',
  [GetSMSType.whatsapp]: 'Verification code has been sent to your Whatsapp number',
}

/** Page to enter a verification code. */
export function VomoEnterCodePage({ getSMSType, bind, ...use }: Props) {
  const { areaCode, phone, purpose } = use
  const [code, setCode] = useState('')
  const [isWrong, setWrong] = useState(false)
  const [sentBy, setSentBy] = useState(getSMSType)
  const sentText = sent[sentBy]
  const { left, start } = useCountdown(120)
  const input = useRef<HTMLInputElement>(null)

  const check = async (code: string) => {
    if (await (bind ? verifyCodeBind : verifyCode)(use, code)) return
    setWrong(true)
    input.current?.focus()
  }
  const resend = async () => {
    const wanted = purpose === UseCodePurpose.register ? GetSMSPurpose.register : GetSMSPurpose.forgetPassword
    const type = sentBy === GetSMSType.none ? GetSMSType.sms : sentBy
    if (!(await requestCode(areaCode, phone, wanted, type))) return
    setSentBy(type)
    start()
  }

  return (
    <VomoLoginForm title={tr('Enter verfication code')}>
      <p className="mt-12 sp-14">
        {sentText && tr(sentText)} <bdi dir="ltr">{`+${areaCode} ${phone}`}</bdi>
      </p>
      <div dir="ltr" className="relative mt-40 flex justify-center gap-20">
        {Array.from({ length: LENGTH }, (_, i) => (
          <span
            key={i}
            className={`flex size-60 items-center justify-center rounded-w-12 border font-semibold sp-24 ${look(i, code.length, isWrong)}`}
          >
            {code[i] ??
              (i === code.length && <i className="h-20 w-2 animate-pulse bg-gold not-in-focus-within:hidden" />)}
          </span>
        ))}
        <input
          ref={input}
          aria-label={tr('Enter verfication code')}
          aria-invalid={isWrong}
          value={isWrong ? '' : code} // a new entry replaces the wrong code
          inputMode="numeric"
          autoComplete="one-time-code"
          className="absolute inset-0 opacity-0"
          onKeyDown={({ key }) => {
            if (key !== 'Backspace' || !isWrong) return
            setCode('')
            setWrong(false)
          }}
          onChange={({ target }) => {
            const next = digitsIn(target.value, LENGTH)
            setCode(next)
            setWrong(false)
            if (next.length < LENGTH || (next === code && !isWrong)) return
            target.blur()
            void check(next)
          }}
        />
      </div>
      <button
        type="button"
        disabled={left > 0}
        className="mx-auto mt-32 p-8 font-medium text-main-primary tabular-nums sp-14 disabled:text-white"
        onClick={resend}
      >
        {tr('Resend')}
        {left > 0 && ` ${left}S`}
      </button>
    </VomoLoginForm>
  )
}

const look = (i: number, length: number, isWrong: boolean) => {
  if (i < length) return isWrong ? 'border-tips-warn' : 'border-white/60'
  return 'border-white/30'
}
