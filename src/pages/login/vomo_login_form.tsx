import type { ReactNode } from 'react'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'

interface Props {
  title: ReactNode
  /** Called by the back button. Without this function, the button closes the page. */
  onBack?: (() => void) | false
  onSubmit?: () => void
  children: ReactNode
}

const focusFirst = (form: HTMLFormElement | null) =>
  form?.querySelector<HTMLInputElement>('input:not([hidden])')?.focus({ preventScroll: true })

/** Layout for sign-in pages with a single input. */
export function VomoLoginForm({ title, onBack = false, onSubmit, children }: Props) {
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar onPressed={onBack} />
      <form
        ref={focusFirst}
        className="flex min-h-0 grow flex-col overflow-y-auto px-16 pt-28 pb-16"
        onSubmit={(event) => {
          event.preventDefault()
          ;(document.activeElement as HTMLElement).blur()
          onSubmit?.()
        }}
      >
        <h1 className="whitespace-pre-line font-semibold sp-20">{title}</h1>
        {children}
      </form>
    </VomoCommonBGView>
  )
}
