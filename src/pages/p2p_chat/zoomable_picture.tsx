import { type PointerEvent, useRef } from 'react'

interface Props {
  src: string
  /** How small the picture stays when the fingers let go of it. */
  minScale: number
  onError: () => void
}

const MAX_SCALE = 3
/** How far the fingers get, before the picture springs back. */
const [HELD_MIN, HELD_MAX] = [0.7, 3.5]
/** For how many milliseconds of its speed a picture glides on. */
const GLIDE = 150

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max)

/** A picture that fingers move and zoom. */
export function ZoomablePicture({ src, minScale, onError }: Props) {
  const picture = useRef<HTMLImageElement>(null)
  const fingers = useRef(new Map<number, { x: number; y: number }>()).current
  const speed = useRef({ x: 0, y: 0, time: 0 }).current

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
    move(e, f, a, true)
  }
  const drag = ({ currentTarget, pointerId, clientX: x, clientY: y, timeStamp }: PointerEvent) => {
    if (!fingers.has(pointerId)) return
    const before = grip(currentTarget)
    fingers.set(pointerId, { x, y })
    const now = grip(currentTarget)
    const { a, e, f } = place()
    const scale = clamp((a * now.span) / before.span, HELD_MIN, HELD_MAX)
    const zoom = scale / a
    move(now.x - (before.x - e) * zoom, now.y - (before.y - f) * zoom, scale, true)
    const time = Math.max(timeStamp - speed.time, 1)
    Object.assign(speed, { x: (now.x - before.x) / time, y: (now.y - before.y) / time, time: timeStamp })
  }
  const letGo = ({ currentTarget, pointerId, timeStamp }: PointerEvent) => {
    if (!fingers.delete(pointerId) || fingers.size) return
    const { a, e, f } = place()
    const scale = clamp(a, minScale, MAX_SCALE)
    const zoom = scale / a
    const glide = timeStamp - speed.time < 50 ? GLIDE : 0
    const { naturalWidth, naturalHeight } = picture.current!
    const { clientWidth, clientHeight } = currentTarget
    const fit = Math.min(clientWidth / naturalWidth, clientHeight / naturalHeight) * scale
    const right = Math.max(0, (naturalWidth * fit - clientWidth) / 2)
    const bottom = Math.max(0, (naturalHeight * fit - clientHeight) / 2)
    move(
      clamp(e * zoom + speed.x * glide, -right, right),
      clamp(f * zoom + speed.y * glide, -bottom, bottom),
      scale,
      false,
    )
  }

  return (
    <div
      className="size-full touch-none overflow-clip"
      onPointerDown={hold}
      onPointerMove={drag}
      onPointerUp={letGo}
      onPointerCancel={letGo}
    >
      <img ref={picture} src={src} alt="" draggable={false} className="size-full object-contain" onError={onError} />
    </div>
  )
}
