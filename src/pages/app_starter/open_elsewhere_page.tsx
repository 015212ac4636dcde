import { useEffect } from 'react'
import { oneWindow } from '#/platform/one_window'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { hideStartPicture } from './hide_start_picture'
import { StartPicture } from './start_picture'

/**
 * Shown in an older window after the user has opened the application in another one. The button moves it back here, and
 * so does a return to this window after the other one has been closed.
 */
export function OpenElsewherePage() {
  useEffect(hideStartPicture, [])
  useEffect(oneWindow.continueWhenAlone, [])
  return (
    <StartPicture>
      {tr('Vomo is open in another window')}
      <VomoEmberButton className="h-40 w-200" onClick={() => location.reload()}>
        {tr('Continue here')}
      </VomoEmberButton>
    </StartPicture>
  )
}
