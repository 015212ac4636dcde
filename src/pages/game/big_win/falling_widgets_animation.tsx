import { useState } from 'react'
import { AssetGenImage } from '#/widgets/asset_gen_image'

const pictures = [
  'assets/images/gold_coin_1.webp',
  'assets/images/gold_coin_2.webp',
  'assets/images/gold_coin_3.webp',
] as const
const COUNT = 15
/** Duration of the fall of a coin, in seconds. */
const FALL = 5

const drop = (i: number) => ({
  left: `${80 * Math.random()}%`,
  width: 100 + Math.floor(10 * Math.random()),
  fall(coin: HTMLImageElement) {
    const delay = 1000 * (1.666 + (i * FALL) / COUNT)
    const fall = coin.animate([{ translate: '0 -100%' }, { translate: '0 100vh' }], {
      duration: 1000 * FALL,
      delay,
      fill: 'both',
    })
    return () => fall.cancel()
  },
})

/** Gold coins that fall down the whole screen, one after the other. `onTap` is called for a tap on any of them. */
export function FallingWidgetsAnimation({ onTap }: { onTap: () => void }) {
  const [drops] = useState(() => Array.from({ length: COUNT }, (_, i) => drop(i)))
  return drops.map(({ fall, ...style }, i) => (
    <AssetGenImage
      key={i}
      ref={fall}
      src={pictures[i % 3]!}
      className="pointer-events-auto absolute top-0 motion-reduce:hidden"
      style={style}
      onClick={onTap}
    />
  ))
}
