import { type PointerEvent, useRef, useState } from 'react'
import type { MeAlbumModel } from '#/model/me/album'
import { units } from '#/styles/units'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { clamp } from '#/utils/numbers'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoNetworkImage } from '#/widgets/network_image'
import { oneFinger } from '#/widgets/one_finger'
import { UnderReview } from './under_review'

interface Props {
  photos: readonly MeAlbumModel[]
  canAdd: boolean
  onAdd: () => void
  /** Called when the user drops a photo that they have dragged. Both indexes refer to `photos`, and may be equal. */
  onMove: (from: number, to: number) => void
  onOpen: (index: number) => void
  onRemove: (photo: MeAlbumModel) => void
}

const COLUMNS = 4
const SIZE = 81.25
/** Distance from one tile to the next, in units (1/375 of the page width). */
const STEP = SIZE + 10
/** Distance that a finger must move to start dragging, in pixels. */
const DRAG_THRESHOLD = 3

/** Photos that the user can sort by dragging. The tile for adding a photo stays first. */
export function AlbumGrid({ photos, canAdd, onAdd, onMove, onOpen, onRemove }: Props) {
  const first = canAdd ? 1 : 0
  const sign = GlobalTextDecoration.isRightToLeft ? -1 : 1
  const finger = useRef<{ x: number; y: number; hasMoved: boolean } | null>(null)
  /** The dragged photo: its old and new index, and its current position in units. */
  const [dragged, setDragged] = useState<{ from: number; to: number; x: number; y: number } | null>(null)

  const order = photos.map((_, i) => i)
  if (dragged) order.splice(dragged.to, 0, ...order.splice(dragged.from, 1))
  const count = photos.length + first
  const placeOf = (index: number) => {
    const tile = index + first
    return { x: (tile % COLUMNS) * STEP * sign, y: Math.floor(tile / COLUMNS) * STEP }
  }
  const at = ({ x, y }: { x: number; y: number }) => ({
    width: units(SIZE),
    height: units(SIZE),
    translate: `${units(x)} ${units(y)}`,
  })

  const down = ({ clientX: x, clientY: y }: PointerEvent) => {
    finger.current = { x, y, hasMoved: false }
  }
  const move = (from: number) => (event: PointerEvent<HTMLElement>) => {
    const { current } = finger
    if (!current) return
    const unit = event.currentTarget.offsetWidth / SIZE
    const [dx, dy] = [event.clientX - current.x, event.clientY - current.y]
    if (!current.hasMoved && Math.hypot(dx, dy) < DRAG_THRESHOLD) return
    current.hasMoved = true
    event.currentTarget.setPointerCapture(event.pointerId)
    const home = placeOf(from)
    const [x, y] = [home.x + dx / unit, home.y + dy / unit]
    const column = clamp(Math.round((x * sign) / STEP), 0, COLUMNS - 1)
    const row = clamp(Math.round(y / STEP), 0, Math.floor((count - 1) / COLUMNS))
    const to = clamp(row * COLUMNS + column - first, 0, photos.length - 1)
    setDragged({ from, to, x, y })
  }
  const up = () => {
    if (dragged) onMove(dragged.from, dragged.to)
    setDragged(null)
  }

  return (
    <div className="relative" style={{ height: units(Math.ceil(count / COLUMNS) * STEP) }}>
      {canAdd && (
        <button
          aria-label={tr('Add')}
          className="absolute! start-0 top-0 flex items-center justify-center rounded-w-20 bg-[#f5f7fa] text-[#9aa0a8]"
          style={at({ x: 0, y: 0 })}
          onClick={onAdd}
        >
          <svg aria-hidden viewBox="0 0 24 24" className="size-30 fill-none stroke-2 stroke-current">
            <path d="M12 4v16M4 12h16" />
          </svg>
        </button>
      )}
      {dragged && <i className="absolute start-0 top-0 rounded-w-10 bg-white/80" style={at(placeOf(dragged.to))} />}
      {photos.map((photo, i) => {
        const isDragged = dragged?.from === i
        return (
          <div
            key={photo.photoUrl}
            className={`absolute start-0 top-0 touch-none ${isDragged ? 'z-1 scale-150 shadow-xl' : 'transition-[translate,scale] duration-200'}`}
            style={at(isDragged ? dragged : placeOf(order.indexOf(i)))}
            {...oneFinger(down, move(i), up)}
          >
            <button
              aria-label={tr('Photo')}
              className="size-full overflow-clip rounded-w-10"
              // Dragging a photo must not open it. A click from the keyboard has a `detail` of 0 and always opens it.
              onClick={({ detail }) => (detail && finger.current?.hasMoved) || onOpen(i)}
            >
              <VomoNetworkImage src={photo.photoUrl} width={SIZE} height={SIZE} loading="eager" />
              {photo.status === 1 && <UnderReview />}
            </button>
            <VomoIconButton
              icon="assets/images/album_delete.png"
              label={tr('Delete')}
              className="absolute! end-0 top-0 size-25"
              onClick={() => onRemove(photo)}
            />
          </div>
        )
      })}
    </div>
  )
}
