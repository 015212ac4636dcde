import { useEffect } from 'react'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { hideStartPicture } from './hide_start_picture'
import { StartPicture } from './start_picture'

/** Shown in an older window after the user has opened the application in another one. The button moves it back here. */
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
