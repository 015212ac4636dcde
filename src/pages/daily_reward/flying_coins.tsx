import { useState } from 'react'
import { isMotionReduced } from '#/utils/motion'
import { AssetGenImage } from '#/widgets/asset_gen_image'

const pictures = [
  'assets/images/gold_coin_1.webp',
  'assets/images/gold_coin_2.webp',
  'assets/images/gold_coin_3.webp',
] as const
const COUNT = 14

/** Returns a `ref` callback that animates a coin: it flies up in an arc, then falls out of sight. */
const fly = (i: number) => (coin: HTMLImageElement) => {
  const angle = ((i + Math.random()) / COUNT - 0.5) * 2.4
  const [x, y] = [Math.sin(angle) * 190, -Math.cos(angle) * (120 + 90 * Math.random())]
  const flight = coin.animate(
    [
      { translate: '0 0', scale: 0.3, opacity: 1, easing: 'cubic-bezier(.2,.7,.4,1)' },
      { translate: `${x}px ${y}px`, scale: 1, opacity: 1, offset: 0.45, easing: 'cubic-bezier(.6,0,.9,.5)' },
      { translate: `${1.3 * x}px ${y + 260}px`, scale: 0.8, opacity: 0, rotate: `${x}deg` },
    ],
    { duration: 1500, delay: 150 + 25 * i, fill: 'both' },
  )
  return () => flight.cancel()
}

/** Coins that fly out of the middle of a card, once. */
export function FlyingCoins() {
  const [flights] = useState(() => (isMotionReduced() ? [] : Array.from({ length: COUNT }, (_, i) => fly(i))))
  return flights.map((flight, i) => (
    <AssetGenImage
      key={i}
      ref={flight}
      src={pictures[i % 3]!}
      className="pointer-events-none absolute start-1/2 top-1/2 -ms-18 -mt-18 size-36"
    />
  ))
}
