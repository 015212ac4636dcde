import { readLottie } from '#/utils/files/vomo_animation_type_detector'
import { makeCanvas } from './canvas'
import type { OpenFilm } from './play_effect'

/**
 * Finds features in a Lottie file that the canvas player can't draw: masks that do more than add, and mattes by
 * brightness.
 */
const beyondCanvas = /"mode":"[^an]"|"tt":[34]/

/**
 * Opens a Lottie animation. It is drawn on a canvas, which takes half the work of an SVG. An SVG is only used for
 * features that the canvas player lacks.
 */
export const openLottie: OpenFilm = async (file, { fit }, pixels) => {
  const animationData = await readLottie(file)
  const preserveAspectRatio = `xMidYMid ${fit === 'contain' ? 'meet' : 'slice'}`
  const film = { autoplay: false, animationData }

  async function onCanvas() {
    const { default: lottie } = await import('lottie-web/build/player/lottie_light_canvas')
    const view = makeCanvas(pixels.width, pixels.height)
    const player = lottie.loadAnimation<'canvas'>({
      ...film,
      container: undefined as never, // with a container, the player would create its own canvas
      renderer: 'canvas',
      rendererSettings: { context: view.getContext('2d')!, clearCanvas: true, preserveAspectRatio },
    })
    return { view, player }
  }
  async function asSvg() {
    const { default: lottie } = await import('lottie-web/build/player/lottie_light')
    const view = document.createElement('div')
    const player = lottie.loadAnimation({
      ...film,
      container: view,
      renderer: 'svg',
      rendererSettings: { preserveAspectRatio },
    })
    return { view, player }
  }

  const { view, player } = await (beyondCanvas.test(JSON.stringify(animationData)) ? asSvg() : onCanvas())
  return {
    view,
    duration: player.getDuration() * 1000,
    rate: player.frameRate,
    draw: (time) => player.goToAndStop(time),
    close: () => player.destroy(),
  }
}
