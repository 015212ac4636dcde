import { readLottie } from '../../utils/vomo_animation_type_detector'
import { makeCanvas } from './canvas'
import type { OpenFilm } from './play_effect'

export const openLottie: OpenFilm = async (file, { fit }, pixels) => {
  const [{ default: lottie }, animationData] = await Promise.all([
    import('lottie-web/build/player/lottie_light_canvas'),
    readLottie(file),
  ])
  const view = makeCanvas(pixels.width, pixels.height)
  const player = lottie.loadAnimation<'canvas'>({
    container: undefined as never, // it would make a canvas of its own
    renderer: 'canvas',
    autoplay: false,
    animationData,
    rendererSettings: {
      context: view.getContext('2d')!,
      clearCanvas: true,
      preserveAspectRatio: `xMidYMid ${fit === 'contain' ? 'meet' : 'slice'}`,
    },
  })
  return {
    view,
    duration: player.getDuration() * 1000,
    rate: player.frameRate,
    draw: (time) => player.goToAndStop(time),
    close: () => player.destroy(),
  }
}
