import { clipboard } from '#/platform/clipboard'
import { showCenterToast } from '#/widgets/vomo_toast'
import { tr } from './translate'

/** Copies a text for other applications, and tells whether the phone has let us. */
export async function copyText(text: string): Promise<void> {
  const isCopied = await clipboard.copy(text).then(
    () => true,
    () => false,
  )
  showCenterToast(isCopied ? tr('Copy Success') : tr('Copying failed'))
}
