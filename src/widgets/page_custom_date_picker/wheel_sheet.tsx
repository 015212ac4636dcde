import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'

interface Props {
  title: string
  isDark?: boolean
  onCancel: () => void
  onConfirm: () => void
  children: ReactNode
}

const looks = {
  dark: {
    sheet: 'bg-panel text-white',
    bar: 'invisible',
    button: 'h-48',
    cancel: 'bg-white/10 text-[#969696]',
    confirm: 'bg-[linear-gradient(90deg,#ac9453,#fdf2bc)] text-[#0e0c17]',
  },
  light: {
    sheet: 'bg-white text-black',
    bar: 'bg-black/10',
    button: 'h-56',
    cancel: 'bg-widget-background text-black/60',
    confirm: 'bg-black text-white',
  },
}

/** Sheet with wheels for a date or a time, and buttons to cancel and confirm. */
export function WheelSheet({ title, isDark, onCancel, onConfirm, children }: Props) {
  const look = looks[isDark ? 'dark' : 'light']
  const button = `grow basis-0 rounded-w-28 font-semibold sp-16 ${look.button}`
  return (
    <div className={`w-full rounded-t-w-16 pb-safe ${look.sheet}`}>
      <VomoDialogIcon className={`mt-8 mb-12 w-32 ${look.bar}`} />
      <h2 className="px-24 text-center font-semibold leading-none sp-14">{title}</h2>
      <div className="relative mx-24 mt-8 flex sp-18">
        <i className="absolute inset-x-0 top-120 h-40 rounded-w-8 bg-current opacity-5" />
        {children}
      </div>
      <div className="flex h-104 items-center gap-10 px-16">
        <VomoSimpleLightTextButton className={`${button} ${look.cancel}`} onClick={onCancel}>
          {tr('Cancel')}
        </VomoSimpleLightTextButton>
        <VomoSimpleLightTextButton className={`${button} ${look.confirm}`} onClick={onConfirm}>
          {tr('Confirm')}
        </VomoSimpleLightTextButton>
      </div>
    </div>
  )
}
