import { type FormEvent, useLayoutEffect, useRef, useState } from 'react'
import { overlay } from '#/overlay/overlay'
import { isMotionReduced } from '#/utils/motion'
import { digitsIn } from '#/utils/text/digits_in'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Texts {
  title: string
  hint: string
}
interface Props extends Texts {
  tryPassword: (password: string) => Promise<boolean>
  close: () => void
}

/** Asks for a room's password until `tryPassword` returns true or the user closes the dialog. */
export function askRoomPassword(
  tryPassword: Props['tryPassword'],
  texts: Texts = { title: tr('Enter the room'), hint: tr('Please enter the password') },
): void {
  void overlay.show((close) => <VomoVoiceRoomPwdDialog {...texts} tryPassword={tryPassword} close={close} />, {
    tag: 'room_password',
    clickMaskDismiss: false,
  })
}

const places = [0, 1, 2, 3]
const shake = { translate: ['0', '-9px', '8px', '-6px', '5px', '-2px', '0'] }

function VomoVoiceRoomPwdDialog({ title, hint, tryPassword, close }: Props) {
  const [password, setPassword] = useState('')
  const boxes = useRef<HTMLLabelElement>(null)
  const input = useRef<HTMLInputElement>(null)
  useLayoutEffect(() => input.current?.focus(), [])

  const confirm = async (event: FormEvent) => {
    event.preventDefault()
    if (await tryPassword(password)) return close()
    setPassword('')
    if (!isMotionReduced()) boxes.current?.animate(shake, 400)
    input.current?.focus()
  }
  return (
    <form
      className="relative flex w-295 flex-col items-center rounded-w-16 bg-white p-24 text-center"
      onSubmit={confirm}
    >
      <h2 className="max-w-full truncate font-semibold text-black/90 sp-16">{title}</h2>
      <p className="pt-12 pb-24 text-black/60 sp-14">{hint}</p>
      <label ref={boxes} dir="ltr" className="group relative flex w-247 justify-between">
        {places.map((place) => (
          <span
            key={place}
            data-next={place === password.length || undefined}
            className="flex size-48 items-center justify-center rounded-w-12 bg-main-gray font-semibold text-black sp-20 group-focus-within:data-next:after:h-20 group-focus-within:data-next:after:w-2 group-focus-within:data-next:after:animate-pulse group-focus-within:data-next:after:bg-main-primary"
          >
            {password[place]}
          </span>
        ))}
        <input
          ref={input}
          className="absolute inset-0 opacity-0"
          aria-label={hint}
          inputMode="numeric"
          autoComplete="off"
          value={password}
          onChange={({ target }) => setPassword(digitsIn(target.value, places.length))}
        />
      </label>
      <button
        className={`mt-16 h-48 w-247 rounded-w-24 font-medium text-white transition-colors sp-14 active:brightness-95 ${password ? 'bg-main-deep' : 'bg-black/20'}`}
      >
        {tr('Confirm')}
      </button>
      <VomoIconButton
        icon="assets/images/ic_outline_close.webp"
        label={tr('Close')}
        isTinted
        className="absolute end-6 top-6 size-24 text-black/30"
        onClick={close}
      />
    </form>
  )
}
