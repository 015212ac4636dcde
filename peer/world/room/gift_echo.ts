import { push } from '../../link'
import { origin, table, type User } from '../../peer'
import { changeBalance } from '../money/wallet'

interface SentGift {
  gift: { id: number; name: string; icon: string; price: number; isLucky: boolean }
  giftCount: number
  /** Number of steps in the combo so far. */
  count: number
  comboId: string
  roomId: string
  gold: number
  userInfo: User
  targetUsers: User | null | undefined
}

/**
 * What a lucky gift wins at each step of its combo, as a multiple of its price. After the last step, it starts again.
 */
const LUCK = [0, 0, 2, 0, 5, 0, 0, 10, 0, 50]
const winnings = table((_comboId: string) => ({ coins: 0 }))

export const bannerFile = (name: string) => `${origin}/demo/banners/${name}.pag`

/** Pays out the wins of lucky gifts. All rooms get a banner for large wins and for expensive gifts. */
export function celebrate(sent: SentGift): void {
  const { gift, giftCount, count, roomId, userInfo, gold } = sent
  if (gift.isLucky) {
    const multiply = LUCK[(count - 1) % LUCK.length]!
    const amount = multiply * gift.price * giftCount
    const won = winnings(sent.comboId)
    won.coins += amount
    if (amount) changeBalance(userInfo.uid, amount, gift.name)
    const event = 'LuckyGiftSendMsg'
    const news = { playWinGoldCount: amount > 0, totalCoinCount: won.coins }
    push(`room:${roomId}`, event, { ...sent, ...news, event })
    const win = { userBaseInfo: userInfo, amount, multiply }
    if (multiply >= 5) push(`room:${roomId}`, 'LuckyGiftBigMultiple', win)
    if (multiply >= 10)
      push('room', 'RoomLuckGiftSendBannerEvent', {
        ...win,
        giftInfo: { ...gift, levelType: 1, isCombo: 1, cornerMark: '' },
        icon: gift.icon,
        roomId,
        effectUrl: bannerFile('lucky'),
      })
  }
  if (gold >= 5000)
    push('room', 'RoomGiftSendBannerEvent', {
      sendUserInfo: userInfo,
      reviceUserInfo: sent.targetUsers,
      giftId: gift.id,
      giftNum: giftCount,
      giftPic: gift.icon,
      bannerEffectUrl: bannerFile('gift'),
      upperEffect: bannerFile('front'),
      roomId,
      bannerContentObj: {},
      giftName: JSON.stringify({ en: gift.name, ar: gift.name }),
    })
}
