import type { ReactNode } from 'react'
import { usePage } from '#/router/page_stack'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

/** A black page for a single picture or video. */
export function PreviewFrame({ action, children }: { action?: ReactNode; children: ReactNode }) {
  const page = usePage()
  return (
    <div className="flex size-full flex-col bg-black pt-safe pb-safe text-white">
      <header className="flex h-44 shrink-0 items-center justify-between px-16">
        <VomoIconButton
          icon="assets/images/ic_outline_close.webp"
          label={tr('Close')}
          className="size-32"
          isTinted
          onClick={() => page.close()}
        />
        {action}
      </header>
      <div className="min-h-0 grow">{children}</div>
    </div>
  )
}
