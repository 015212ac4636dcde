import { clipboard } from '#/platform/clipboard'
import { tr } from '#/utils/translate'
import { showCenterToast } from './vomo_toast'

/** Copies a text to the clipboard and shows a toast with the outcome. */
export async function copyText(text: string): Promise<void> {
  const isCopied = await clipboard.copy(text).then(
    () => true,
    () => false,
  )
  showCenterToast(isCopied ? tr('Copy Success') : tr('Copying failed'))
}
