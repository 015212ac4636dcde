import { type FormEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { digitsIn } from '#/utils/text/digits_in'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'

interface Props {
  hint: string
  /** Label of the button. */
  action: string
  onSubmit: (number: number) => void
  /** Largest number that the user can enter, by default unlimited. If they enter a larger one, this one replaces it. */
  most?: number
  /** Shown before the number. */
  icon?: ReactNode
  /** Shown after the number. */
  unit?: ReactNode
  error?: string
  /** Shown below the field, for example a total. */
  children?: (number: number) => ReactNode
}

const LONGEST = 12

/** Form that asks for a whole number above 0, for example an amount of tickets. */
export function NumberForm({ hint, action, onSubmit, most = Infinity, icon, unit, error, children }: Props) {
  const [number, setNumber] = useState(0)
  const field = useRef<HTMLInputElement>(null)
  useEffect(() => field.current!.focus(), [])
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (number) onSubmit(number)
  }
  return (
    <form className="flex flex-col gap-12 px-16 pt-12 pb-24" onSubmit={submit}>
      <label
        className={`flex h-56 items-center gap-12 rounded-w-12 border bg-white/10 px-16 ${error ? 'border-tips-warn' : 'border-transparent'}`}
      >
        {icon}
        <input
          ref={field}
          inputMode="numeric"
          enterKeyHint="done"
          autoComplete="off"
          aria-label={hint}
          placeholder={hint}
          className="h-full min-w-0 grow font-semibold placeholder:font-normal placeholder:text-white/60 sp-20 placeholder:sp-16"
          value={number || ''}
          onChange={({ target }) => setNumber(Math.min(Number(digitsIn(target.value, LONGEST)), most))}
        />
        {unit}
      </label>
      {error && (
        <p role="alert" className="flex items-center gap-4 text-tips-warn sp-12">
          <AssetGenImage src="assets/images/ic_fill_tips.webp" className="size-16" />
          {error}
        </p>
      )}
      {children?.(number)}
      <VomoGoldButton disabled={!number} className="mt-12 w-full">
        {action}
      </VomoGoldButton>
    </form>
  )
}
