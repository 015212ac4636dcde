import { useState } from 'react'
import { VomoEffectPlayer } from '../../../src/widgets/svga_payler/vomo_effect_player'
import type { Examples } from '../gallery'

const demo = (name: string) => `peer/files/demo/${name}`

export default {
  SVGA: () => (
    <div className="flex gap-8">
      <VomoEffectPlayer src={demo('gifts/cake.svga')} loop className="h-240 w-111" />
      <VomoEffectPlayer src={demo('gifts/teddy.svga')} loop className="h-240 w-111" />
      <VomoEffectPlayer src={demo('props/royal_frame.svga')} loop className="size-96" />
    </div>
  ),
  'SVGA with a picture and a text of its own': () => (
    <VomoEffectPlayer
      src="assets/animations/pk_win.svga"
      loop
      pictures={{ avatar02: 'assets/images/default_header_female.webp' }}
      texts={{ userName: 'Layla ليلى' }}
      className="h-480 w-222"
    />
  ),
  'Once, then again': () => {
    const [runs, setRuns] = useState(0)
    return (
      <div className="flex items-center gap-8">
        <VomoEffectPlayer
          key={runs}
          src={demo('props/ember_entry.svga')}
          onComplete={() => setRuns(runs + 1)}
          className="h-60 w-240"
        />
        {runs}
      </div>
    )
  },
} satisfies Examples
