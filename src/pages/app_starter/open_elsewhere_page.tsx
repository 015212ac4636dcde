import { useEffect } from 'react'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { hideStartPicture } from './hide_start_picture'
import { StartPicture } from './start_picture'

/** Shown instead of the application if it already runs in another window of the same browser. */
export function OpenElsewherePage() {
  useEffect(hideStartPicture, [])
  return (
    <StartPicture>
      {tr('Vomo is open in another window')}
      <VomoEmberButton className="h-40 w-200" onClick={() => location.reload()}>
        {tr('Continue here')}
      </VomoEmberButton>
    </StartPicture>
  )
}
