import { type PointerEvent, useEffect, useRef, useState } from 'react'
import { MOST_PIXELS } from '#/utils/files/picture_size'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { clamp } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { TAP_SLOP } from '#/widgets/one_finger'
import { CheckedImage } from './checked_image'

interface Props {
  src: string
  /** How small the picture stays when the fingers let go of it. */
  minScale: number
  onError?: () => void
  /**
   * For one of several that are turned sideways: a finger that moves up or down pulls the picture off. Hears how far, in
   * heights of the box, and in the end whether that was far enough.
   */
  onPull?: (way: number, isOff?: boolean) => void
}

const MAX_SCALE = 3
/** In pixels. The storage is asked for no picture that is wider. */
const WIDEST = 4096
/** How far the fingers get, before the picture springs back. */
const [HELD_MIN, HELD_MAX] = [0.7, 3.5]
/** How far a picture must be pulled to be off, in heights of the box. */
const OFF = 0.15
/** For how many milliseconds of its speed a picture glides on. */
const GLIDE = 150
/** Milliseconds between two reports of a finger, at the least. */
const FRAME = 8

/** A picture that fingers move and zoom, or a mouse and its wheel. */
export function ZoomablePicture({ src, minScale, onError, onPull }: Props) {
  /** None after a failure. */
  const [address, setAddress] = useState<string | undefined>(() => VomoImageUtils.ossImageProcess(src, WIDEST))
  const picture = useRef<HTMLDivElement>(null)
  const fingers = useRef(new Map<number, { x: number; y: number }>()).current
  const speed = useRef({ x: 0, y: 0, time: 0 }).current
  /** What one finger does with a picture that isn't zoomed, and where it began. */
  const pull = useRef<{ x: number; y: number; isPulling?: boolean } | null>(null)

  /** Where the picture is now, also while it glides. */
  const place = () => new DOMMatrix(getComputedStyle(picture.current!).transform)
  const move = (x: number, y: number, scale: number, isHeld: boolean) => {
    picture.current!.style.transition = isHeld ? 'none' : 'transform 300ms cubic-bezier(0.2, 0.8, 0.3, 1)'
    picture.current!.style.transform = `matrix(${scale}, 0, 0, ${scale}, ${x}, ${y})`
  }
  /** The middle of the fingers, seen from that of the box, and how far they are apart. */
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
    event.stopPropagation() // no other picture comes
    const before = grip(currentTarget)
    fingers.set(pointerId, { x, y })
    const now = grip(currentTarget)
    const { a, e, f } = place()
    const scale = clamp((a * now.span) / before.span, HELD_MIN, HELD_MAX)
    const zoom = scale / a
    move(now.x - (before.x - e) * zoom, now.y - (before.y - f) * zoom, scale, true)
    // Two fingers that zoom leave no speed: each reports for itself, and they never let go at once.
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
  /** Lets the picture come to rest as near to a place as it still fills the box. */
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
    // A storage that can't resize gives the same again.
    if (smaller && smaller !== src && smaller !== address) return setAddress(smaller)
    setAddress(undefined)
    onError?.()
  }
  useEffect(() => {
    const box = picture.current!.parentElement!
    /** Zooms around the pointer. Two fingers that pinch a trackpad say so by `ctrlKey`. */
    const turn = (event: WheelEvent) => {
      if (Math.abs(event.deltaX) > Math.abs(event.deltaY)) return // to the next picture
      event.preventDefault() // the browser would zoom its whole page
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
