import { usePage } from '#/router/page_stack'
import { tr } from '#/utils/translate'
import { VomoIconButton } from './vomo_icon_button'

interface Props {
  className?: string
  /** Runs on a tap, instead of closing the page. It doesn't change what the phone's back key does. */
  onClick?: (() => void) | undefined
}

/** Button that closes the page. `VomoSimpleAppBar` already has one. */
export function VomoBackButton({ className = 'size-36', onClick }: Props) {
  const page = usePage()
  return (
    <VomoIconButton
      icon="assets/images/app_back.webp"
      label={tr('Back')}
      className={className}
      matchTextDirection
      onClick={onClick ?? (() => page.close())}
    />
  )
}
