import { type PointerEvent, useEffect, useRef, useState } from 'react'
import { MOST_PIXELS } from '#/utils/files/picture_size'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { clamp } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { TAP_SLOP } from '#/widgets/one_finger'
import { CheckedImage } from './checked_image'

interface Props {
  src: string
  /**
   * Smallest scale; at 1, the whole picture just fits. If the user zooms out further, it returns to this scale when
   * they let go.
   */
  minScale: number
  onError?: () => void
  /**
   * Called while a finger pulls the picture up or down to close it. `way` is the distance, relative to the height of
   * the view. When the user lets go, `isOff` is true if the picture should close.
   */
  onPull?: (way: number, isOff?: boolean) => void
}

const MAX_SCALE = 3
/** Greatest width that is requested from the storage, in pixels. */
const WIDEST = 4096
/**
 * Limits of the scale while fingers are on the picture. When the user lets go, it returns to a scale from `minScale` to
 * `MAX_SCALE`.
 */
const [HELD_MIN, HELD_MAX] = [0.7, 3.5]
/** Distance that a finger must pull a picture up or down to close it, relative to the height of the view. */
const OFF = 0.15
/**
 * When the user lets go of a moving picture, it glides on: as far as it would have moved in this time, in milliseconds.
 */
const GLIDE = 150
/**
 * Lower limit for the time between two pointer events when the speed is calculated, in milliseconds. Without it, two
 * events in quick succession would give far too high a speed.
 */
const FRAME = 8

/** Picture that the user can move and zoom with their fingers or a mouse. */
export function ZoomablePicture({ src, minScale, onError, onPull }: Props) {
  /**
   * Address of the picture to load. If the picture is too large, this becomes the address of a smaller copy. It is
   * undefined after a failure.
   */
  const [address, setAddress] = useState<string | undefined>(() => VomoImageUtils.ossImageProcess(src, WIDEST))
  const picture = useRef<HTMLDivElement>(null)
  const fingers = useRef(new Map<number, { x: number; y: number }>()).current
  const speed = useRef({ x: 0, y: 0, time: 0 }).current
  /**
   * Start of a touch that may close the picture by pulling it, which only works while it isn't zoomed. Null for any
   * other touch.
   */
  const pull = useRef<{ x: number; y: number; isPulling?: boolean } | null>(null)

  /** Returns the current position and scale of the picture, also during an animation. */
  const place = () => new DOMMatrix(getComputedStyle(picture.current!).transform)
  const move = (x: number, y: number, scale: number, isHeld: boolean) => {
    picture.current!.style.transition = isHeld ? 'none' : 'transform 300ms cubic-bezier(0.2, 0.8, 0.3, 1)'
    picture.current!.style.transform = `matrix(${scale}, 0, 0, ${scale}, ${x}, ${y})`
  }
  /**
   * Returns the point in the middle between two fingers, relative to the centre of the view, and the distance between
   * them. With one finger, the point is its position.
   */
  const grip = (box: Element) => {
    const { left, top, width, height } = box.getBoundingClientRect()
    const [a, b = a] = [...fingers.values()] as [{ x: number; y: number }, { x: number; y: number }?]
    return {
      x: (a.x + b.x) / 2 - left - width / 2,
      y: (a.y + b.y) / 2 - top - height / 2,
      span: Math.hypot(a.x - b.x, a.y - b.y) || 1,
    }
  }

  const hold = ({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent) => {
    currentTarget.setPointerCapture(pointerId)
    if (fingers.size < 2) fingers.set(pointerId, { x, y })
    const { a, e, f } = place()
    pull.current = onPull && fingers.size === 1 && a < 1.01 ? { x, y } : null
    move(e, f, a, true)
  }
  const drag = (event: PointerEvent) => {
    const { currentTarget, pointerId, clientX: x, clientY: y, timeStamp } = event
    if (!fingers.has(pointerId)) return
    if (pull.current) {
      const [dx, dy] = [x - pull.current.x, y - pull.current.y]
      if (!pull.current.isPulling && (Math.hypot(dx, dy) < TAP_SLOP || Math.abs(dx) > Math.abs(dy))) return
      pull.current.isPulling = true
      onPull?.(Math.abs(dy) / currentTarget.clientHeight)
    }
    event.stopPropagation() // else the gallery would swipe to the next picture
    const before = grip(currentTarget)
    fingers.set(pointerId, { x, y })
    const now = grip(currentTarget)
    const { a, e, f } = place()
    const scale = clamp((a * now.span) / before.span, HELD_MIN, HELD_MAX)
    const zoom = scale / a
    move(now.x - (before.x - e) * zoom, now.y - (before.y - f) * zoom, scale, true)
    // With two fingers, the speed is 0: each has its own events, and they are never lifted at the same moment.
    const time = fingers.size > 1 ? Infinity : Math.max(timeStamp - speed.time, FRAME)
    Object.assign(speed, { x: (now.x - before.x) / time, y: (now.y - before.y) / time, time: timeStamp })
  }
  const letGo = ({ currentTarget, pointerId, clientY, timeStamp }: PointerEvent) => {
    if (!fingers.delete(pointerId) || fingers.size) return
    if (pull.current?.isPulling) {
      const isOff = Math.abs(clientY - pull.current.y) > OFF * currentTarget.clientHeight
      onPull?.(0, isOff)
      if (isOff) return
    }
    const { a, e, f } = place()
    const scale = clamp(a, minScale, MAX_SCALE)
    const zoom = scale / a
    const glide = timeStamp - speed.time < 50 ? GLIDE : 0
    rest(currentTarget, e * zoom + speed.x * glide, f * zoom + speed.y * glide, scale)
  }
  /** Moves the picture to a position, or as close to it as possible without a gap at the edges of the view. */
  const rest = ({ clientWidth, clientHeight }: Element, x: number, y: number, scale: number) => {
    const { naturalWidth = 1, naturalHeight = 1 } = picture.current!.querySelector('img') ?? {}
    const fit = Math.min(clientWidth / naturalWidth, clientHeight / naturalHeight) * scale
    const right = Math.max(0, (naturalWidth * fit - clientWidth) / 2)
    const bottom = Math.max(0, (naturalHeight * fit - clientHeight) / 2)
    move(clamp(x, -right, right), clamp(y, -bottom, bottom), scale, false)
  }
  const end = (isThere: boolean, { naturalWidth: width, naturalHeight: height }: HTMLImageElement) => {
    if (isThere) return
    const smaller = width && VomoImageUtils.ossImageProcess(src, width * Math.sqrt(MOST_PIXELS / (width * height)))
    // If the storage can't resize the picture, the address is the same as before, and another attempt would fail, too.
    if (smaller && smaller !== src && smaller !== address) return setAddress(smaller)
    setAddress(undefined)
    onError?.()
  }
  useEffect(() => {
    const box = picture.current!.parentElement!
    /** Zooms in or out at the mouse pointer. For a pinch on a trackpad, browsers send wheel events with `ctrlKey`. */
    const turn = (event: WheelEvent) => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return // a sideways swipe to the next picture
      event.preventDefault() // else the browser would zoom the whole page
      const { left, top, width, height } = box.getBoundingClientRect()
      const [x, y] = [event.clientX - left - width / 2, event.clientY - top - height / 2]
      const { a, e, f } = place()
      const scale = clamp(a * Math.exp(-event.deltaY / (event.ctrlKey ? 100 : 400)), minScale, MAX_SCALE)
      rest(box, x - ((x - e) * scale) / a, y - ((y - f) * scale) / a, scale)
    }
    box.addEventListener('wheel', turn, { passive: false })
    return () => box.removeEventListener('wheel', turn)
  }, [minScale])

  return (
    <div
      className="size-full touch-none overflow-clip"
      onPointerDown={hold}
      onPointerMove={drag}
      onPointerUp={letGo}
      onPointerCancel={letGo}
      onLostPointerCapture={letGo}
    >
      <div ref={picture} className="flex size-full items-center justify-center">
        {address ? (
          <CheckedImage src={address} isGradual className="size-full object-contain" onEnd={end} />
        ) : (
          <p className="text-white sp-14">{tr('Load failed')}</p>
        )}
      </div>
    </div>
  )
}
