import type { ComponentProps } from 'react'
import { createRoot } from 'react-dom/client'
import { jsonObject, text } from '#/model/record'
import { fileChooser } from '#/platform/media/file_chooser'
import { VomoCacheManager } from '#/services/cache_manager/vomo_cache_manager'
import { StorageUtil } from '#/services/cache_manager/vomo_storage_util'
import { prepareForUpload } from '#/utils/files/fit_picture'
import { CheckedImage } from '#/widgets/pictures/checked_image'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { drawFrame } from '#/widgets/svga/draw_frame'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { parseSvga } from '#/widgets/svga/vomo_parser'
import { openSvga } from '#/widgets/svga/vomo_player'
import '#/styles/app.css'

type Props = ComponentProps<typeof VomoEffectPlayer>

const root = createRoot(document.getElementById('root')!)

/** Returns the colours of a picture's four corners: red, green, blue and opacity as 0 or 1. */
function cornersOf(view: HTMLImageElement | HTMLCanvasElement): string {
  const context = new OffscreenCanvas(4, 4).getContext('2d', { willReadFrequently: true })!
  context.drawImage(view, 0, 0, 4, 4)
  const { data } = context.getImageData(0, 0, 4, 4)
  return [0, 3, 12, 15].map((i) => [...data.subarray(4 * i, 4 * i + 4)].map((value) => value >> 7).join('')).join(' ')
}

/** Shows a file as a picture of a chat. Returns its corners, or undefined if it can't be shown. */
const showInChat = (file: Blob) =>
  new Promise<string | undefined>((resolve) => {
    const src = URL.createObjectURL(file)
    const end = (isThere: boolean, image: HTMLImageElement) => resolve(isThere ? cornersOf(image) : undefined)
    root.render(<CheckedImage key={src} src={src} onEnd={end} />)
  })

/** Plays a file as a background. Returns its view, or undefined if it can't be played. */
async function playAsBackground(file: Blob): Promise<Element | undefined> {
  const key = URL.createObjectURL(file)
  await new Promise<void>((resolve) =>
    root.render(
      <VomoEffectPlayer key={key} className="h-200 w-96" src={file} loop onStart={resolve} onComplete={resolve} />,
    ),
  )
  return document.querySelector('#root > div > *') ?? undefined
}

interface Drawing {
  type?: string
  width?: number
  colorSpace?: 'srgb' | 'display-p3'
  /** Fills the picture with noise, so that it becomes a large file. */
  isLarge?: boolean
}

/** A file to choose. In `content`, each character is a byte. */
export interface Choice {
  name: string
  type: string
  content: string
}
const bytesOf = ({ content }: Choice) => Uint8Array.from(content, (byte) => byte.charCodeAt(0))

export const stage = {
  /**
   * Returns the file of a picture with four colours: red and green above, blue and yellow below. Each character is a
   * byte.
   */
  async draw({ type = 'image/jpeg', width = 60, colorSpace = 'srgb', isLarge = false }: Drawing): Promise<string> {
    const canvas = new OffscreenCanvas(width, width / 2)
    const context = canvas.getContext('2d', { colorSpace })!
    for (const [i, color] of ['#e00', '#0e0', '#00e', '#ee0'].entries()) {
      context.fillStyle = color
      context.fillRect(((i % 2) * width) / 2, (i >> 1) * (width / 4), width / 2, width / 4)
    }
    const picture = context.getImageData(0, 0, width, width / 2)
    if (isLarge) picture.data.forEach((value, i, all) => i % 4 < 3 && (all[i] = value + (Math.random() - 0.5) * 99))
    context.putImageData(picture, 0, 0)
    const bytes = new Uint8Array(await (await canvas.convertToBlob({ type })).arrayBuffer())
    return Array.from(bytes, (byte) => String.fromCharCode(byte)).join('')
  },
  /** Chooses files in the application's picker, and returns those that it accepts. */
  choose(choices: readonly Choice[]): Promise<readonly File[]> {
    const files = choices.map((choice) => new File([bytesOf(choice)], choice.name, { type: choice.type }))
    fileChooser.choose = async () => files
    return showAssetPicker(files.length)
  },
  prepareForUpload,
  /**
   * Returns what becomes of a file: the corners of the picture in a chat and as a background, and the element that plays
   * it there. `plain` is the file itself, as a changed application could send it. `sent` is the file after the picker
   * and the preparation for the upload, or undefined if the picker refuses it.
   */
  async pass(choice: Choice) {
    const look = async (file: Blob) => {
      const chat = await showInChat(file)
      const view = await playAsBackground(file)
      const isPicture = view instanceof HTMLImageElement || view instanceof HTMLCanvasElement
      return { chat, background: isPicture ? cornersOf(view) : undefined, player: view?.localName }
    }
    const [chosen] = await stage.choose([choice])
    const sent = chosen && (await prepareForUpload(chosen, { width: 300, height: 300 }))
    return {
      plain: await look(new Blob([bytesOf(choice)])),
      sent: sent && (await look(sent)),
      hasMetadata: !!sent && new TextDecoder('latin1').decode(await sent.arrayBuffer()).includes('Berlin'),
    }
  },
  /** The `src` of each play that has reported its end. */
  ended: [] as Props['src'][],
  /**
   * Shows these effects instead of the previous ones. An effect with the name of a previous one replaces it in place.
   */
  show(effects: Record<string, Props>) {
    root.render(
      Object.entries(effects).map(([name, effect]) => (
        <VomoEffectPlayer
          key={name}
          className="h-200 w-96"
          {...effect}
          onComplete={() => stage.ended.push(effect.src)}
        />
      )),
    )
  },
  /** Returns for each effect how much of its picture isn't transparent, and how much is magenta, from 0 to 1. */
  seen: () =>
    [...document.querySelectorAll('canvas, video, img')].map((view) => {
      const context = new OffscreenCanvas(50, 50).getContext('2d', { willReadFrequently: true })!
      context.drawImage(view as HTMLCanvasElement, 0, 0, 50, 50)
      const { data } = context.getImageData(0, 0, 50, 50)
      const pixels = Array.from({ length: 2500 }, (_, i) => [...data.subarray(4 * i, 4 * i + 4)])
      const part = (test: (color: number[]) => boolean) => pixels.filter(test).length / pixels.length
      return {
        filled: part(([, , , alpha]) => alpha! > 0),
        magenta: part(([red, green, blue]) => red! > 200 && green! < 60 && blue! > 200),
      }
    }),
  files: VomoCacheManager,
  box: StorageUtil,
  kinds: { jsonObject, text },
  parseSvga,
  openSvga,
  drawFrame,
}
Object.assign(window, { stage })
