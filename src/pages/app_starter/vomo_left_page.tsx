import { useEffect } from 'react'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { StartPicture } from './start_picture'
import { uncover } from './uncover'

/** What a window shows while the application runs in another one of the same browser. */
export function VomoLeftPage() {
  useEffect(uncover, [])
  return (
    <StartPicture>
      {tr('Vomo is open in another window')}
      <VomoEmberButton className="h-40 w-200" onClick={() => location.reload()}>
        {tr('Continue here')}
      </VomoEmberButton>
    </StartPicture>
  )
}
