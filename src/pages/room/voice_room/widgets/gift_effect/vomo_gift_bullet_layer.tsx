import { useEffect, useRef } from 'react'
import { type BulletInfo, type GiftBullet, giftBulletProvider } from '#/services/room_manager/gift/gift_bullet'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { isMotionReduced } from '#/utils/motion'
import { VomoFpsMonitor } from '#/utils/phone/vomo_fps_monitor'
import { wait } from '#/utils/wait'
import { loadImage } from '#/widgets/pictures/checked_image'

/**
 * Gifts that fly from the middle of the room to the seats of their receivers. Only `transform` is animated, so that the
 * browser can move them without the main thread.
 */
export function VomoGiftBulletLayer({ roomId }: { roomId: string }) {
  const sky = useRef<HTMLDivElement>(null)
  useEffect(() => startFlying(giftBulletProvider(roomId), sky.current!), [roomId])
  return <div ref={sky} className="absolute inset-0 contain-strict" />
}

/**
 * Starts one waiting gift after another: every 100 ms, or every 200 ms at 18 frames per second or less. Returns a
 * function that stops this.
 */
function startFlying(bullets: GiftBullet, sky: HTMLElement) {
  let timer = 0
  const next = () => {
    const { picture, wave } = bullets.next()
    const middle = { x: sky.clientWidth / 2, y: sky.clientHeight / 2 }
    if (picture) void showPicture(picture, middle, sky)
    if (wave) for (const uid of wave.uids) void fly(wave, uid, middle, sky, bullets.roomId)
    timer = picture || wave ? window.setTimeout(next, VomoFpsMonitor.uiFps > 18 ? 100 : 200) : 0
  }
  const close = bullets.listen(() => (timer ||= window.setTimeout(next)))
  return () => {
    close()
    clearTimeout(timer)
  }
}

interface Point {
  readonly x: number
  readonly y: number
}
const at = ({ x, y }: Point, scale = 1) => `translate(${x}px, ${y}px) translate(-50%, -50%) scale(${scale})`

/**
 * Adds a gift's picture to the view. Resolves once the picture is decoded, so that it is visible from the start of its
 * animation. If it can't be loaded, an empty element takes its place.
 */
async function addPicture({ icon, isSelf }: BulletInfo, look: string, sky: HTMLElement): Promise<HTMLElement> {
  const image = await loadImage(icon)
    .then((image) => image.decode().then(() => image))
    .catch(() => document.createElement('span'))
  image.className = `absolute left-0 top-0 will-change-transform ${look} ${isSelf ? 'z-1' : ''}`
  sky.append(image)
  return image
}

/** Maximum number of gift pictures in the middle of the room. More would only cover each other. */
const MAX_PICTURES = 3

/**
 * Shows a gift's picture in the middle of the room, with a bounce. It stays while copies of it fly to the seats, but at
 * most 11 seconds longer.
 */
async function showPicture(gift: BulletInfo, middle: Point, sky: HTMLElement) {
  const image = await addPicture(gift, 'picture size-90', sky)
  const pile = sky.querySelectorAll('.picture')
  if (pile.length > MAX_PICTURES) pile[0]!.remove()
  const scales = isMotionReduced() ? [1, 1] : [0.3, 1.25, 0.9, 1.04, 1, 1]
  const frames = { transform: scales.map((scale) => at(middle, scale)), easing: 'ease-in-out' }
  await image.animate(frames, { duration: 1000, fill: 'forwards' }).finished
  for (let i = 0; gift.flying > 1 && i < 22; i++) await wait(500)
  image.remove()
}

/**
 * Returns the current position of a user's seat, in pixels within `sky`. For users without a seat, it is a point at the
 * top.
 */
function targetOf(uid: number, sky: HTMLElement, roomId: string): Point {
  const { left, top, width } = sky.getBoundingClientRect()
  const position = roomMicDataListProvider(roomId).findMicById(uid)?.position
  const seat = document.querySelector(`[data-seat="${position}"]`)?.getBoundingClientRect()
  if (!seat) return { x: width / 2, y: (38 * width) / 375 }
  return { x: seat.left + seat.width / 2 - left, y: seat.top - 5 - top }
}

async function fly(gift: BulletInfo, uid: number, middle: Point, sky: HTMLElement, roomId: string) {
  const target = targetOf(uid, sky, roomId)
  gift.flying++
  const image = await addPicture(gift, 'size-48', sky)
  const frames = { transform: [at(middle), at(target)], easing: 'ease-in' }
  await image.animate(frames, isMotionReduced() ? 0 : 666).finished
  gift.flying--
  image.remove()
  if (sky.isConnected) gift.onArrival(uid)
}
