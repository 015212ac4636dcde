import { useState } from 'react'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import type { Examples } from '../gallery'

const demo = (name: string) => `demo/${name}`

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
  PAG: () => (
    <div className="flex flex-wrap items-center gap-8">
      <VomoEffectPlayer src="assets/animations/combo_button_animation.pag" loop className="size-100" />
      <VomoEffectPlayer src="assets/animations/default_ripple_wave.pag" loop className="size-96" />
      <VomoEffectPlayer src="assets/animations/pull_to_refresh_animation.pag" loop className="size-32" />
      <VomoEffectPlayer src="assets/animations/game_party_online_g.pag" loop className="size-16" />
      <VomoEffectPlayer src="assets/animations/double_pk_bg.pag" loop className="h-100 w-343" />
    </div>
  ),
  VAP: () => (
    <div className="flex gap-8">
      <VomoEffectPlayer src={demo('gifts/yacht.vap')} loop className="h-240 w-111" />
      <VomoEffectPlayer src={demo('gifts/castle.mp4')} loop className="h-240 w-111" />
      <VomoEffectPlayer src={demo('props/sports_car.mp4')} loop className="h-240 w-111" />
    </div>
  ),
  'VAP with pictures and texts of its own': () => (
    <div className="flex gap-8">
      <VomoEffectPlayer
        src="assets/animations/luck_win_big.mp4"
        loop
        pictures={{ Avatar: 'assets/images/default_header_male.webp' }}
        texts={{ text: 'Omar عمر', Win: 'Win 50000', Times: '500.0 times' }}
        className="h-360 w-166"
      />
      <VomoEffectPlayer
        src="assets/animations/big_rocket_fly_lv3.mp4"
        loop
        pictures={{ user: 'assets/images/default_header_female.webp' }}
        texts={{ name: 'A name that is much longer than its place' }}
        className="h-360 w-166"
      />
    </div>
  ),
  Lottie: () => (
    <div className="flex gap-8">
      <VomoEffectPlayer src="assets/animations/lottie_mic_wave.json" loop className="size-60" />
      <VomoEffectPlayer src="assets/animations/lottie_live_animation.json" loop className="size-60" />
    </div>
  ),
  'An effect that plays once, and is mounted again': () => {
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
