import gifts from '../../files/demo/gifts.json'
import { origin, refuse } from '../../peer'

interface Gift {
  name: string
  price: number
  icon: string
  animation?: string
  animationType?: number
  lucky?: boolean
}
const shelves: [tab: string, holds: (gift: Gift) => boolean][] = [
  ['Popular', ({ price, lucky }) => price < 100 && !lucky],
  ['Lucky', ({ lucky }) => !!lucky],
  ['Luxury', ({ price, lucky }) => price >= 100 && !lucky],
]
/** Type of gifts whose animation plays on the receivers' seats. */
const SMALL = 2
export const tabs = () =>
  shelves.map(([tab, holds], shelf) => ({
    tabId: shelf + 1,
    tab,
    giftInfoDTOS: (gifts as Gift[]).filter(holds).map(({ name, price, icon, animation, animationType, lucky }, i) => ({
      id: 100 * shelf + i + 101,
      icon: `${origin}/demo/${icon}`,
      name,
      price,
      isCombo: price < 500 ? 1 : 0,
      levelType: 1,
      giftType: 1,
      cornerMark: '',
      isLucky: !!lucky,
      ...(lucky && { banner: `${origin}/demo/banners/luck.webp`, jumpLink: 'vomo:///main/rank' }),
      ...(price < 10 && { defaultGiftNumConfig: '1, 9, 99, 520' }),
      ...(animation && { animationUrl: `${origin}/demo/${animation}`, animationType, direction: 1 }),
      ...(price >= 50 &&
        price < 100 &&
        !lucky && { giftType: SMALL, animationUrl: `${origin}/demo/props/royal_frame.svga` }),
      ...(price > 10_000 && {
        vipInfo: { vipLevel: 5, icon: `${origin}/assets/images/ic_vip.webp`, enName: 'VIP5', arName: 'VIP5' },
      }),
    })),
  }))
export const allGifts = () => tabs().flatMap((tab) => tab.giftInfoDTOS)
export const giftOf = (id: number) => allGifts().find((gift) => gift.id === id) ?? refuse('This gift is gone')
