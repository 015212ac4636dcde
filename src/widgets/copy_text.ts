import { clipboard } from '#/platform/clipboard'
import { tr } from '#/utils/translate'
import { showCenterToast } from './vomo_toast'

/** Copies a text for other applications, and tells whether the phone has let us. */
export async function copyText(text: string): Promise<void> {
  const isCopied = await clipboard.copy(text).then(
    () => true,
    () => false,
  )
  showCenterToast(isCopied ? tr('Copy Success') : tr('Copying failed'))
}
