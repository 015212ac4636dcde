import { readLottie } from '../../utils/vomo_animation_type_detector'
import type { OpenFilm } from './play_effect'

export const openLottie: OpenFilm = async (file, { fit }) => {
  const [{ default: lottie }, animationData] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    readLottie(file),
  ])
  const view = document.createElement('div')
  const player = lottie.loadAnimation({
    container: view,
    renderer: 'svg',
    autoplay: false,
    animationData,
    rendererSettings: { preserveAspectRatio: `xMidYMid ${fit === 'contain' ? 'meet' : 'slice'}` },
  })
  return {
    view,
    duration: player.getDuration() * 1000,
    draw: (time) => player.goToAndStop(time),
    close: () => player.destroy(),
  }
}
