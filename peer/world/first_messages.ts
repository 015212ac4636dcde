import type { ImElement } from '../../src/services/im/im_sdk'
import { origin, users } from '../peer'
import { allCards, card, inAll } from './cards'

interface FirstMessage {
  from: string
  to: string
  minutesAgo: number
  element: ImElement
}
const said = (text: string): ImElement => ({ type: 'text', text })
const photo = (name: string): ImElement => {
  const original = `${origin}/demo/covers/${name}.webp`
  return { type: 'image', thumbnail: original, original }
}
const transfer = {
  ...{ titleEn: 'Coins received', titleAr: 'وصلتك عملات', titleTr: 'Coin geldi', titleId: 'Koin diterima' },
  ...{ uid: 1003, digitalCurrency: 1, num: 500, remark: 'Thank you', operationTimestamp: Date.UTC(2025, 5, 1) },
}
const welcome = {
  titleMap: inAll('Welcome to Vomo', 'أهلاً بك في Vomo', "Vomo'ya hoş geldin", 'Selamat datang di Vomo'),
  textMap: inAll('Find a room you like', 'ابحث عن غرفة تعجبك', 'Sevdiğin bir oda bul', 'Temukan ruang yang kamu suka'),
  linkUrl: 'vomo:///main/rank',
}

type Row = [from: number, to: number, minutesAgo: number, element: ImElement]
/** What was written before anybody came: who to whom, how many minutes ago, and what. */
const rows = (): Row[] => [
  [1002, 1001, 200, said('Are you singing tonight?')],
  [1001, 1002, 190, said('At nine! Will you come?')],
  [1002, 1001, 12, said("I wouldn't miss it!")],
  [1010, 1001, 1500, said('Look where I am')],
  [1010, 1001, 1499, photo('beach')],
  [1013, 1001, 3000, said('أهلاً! المجلس مفتوح الليلة')],
  [1003, 1001, 300, card('transferAccounts', transfer)],
  [1005, 1002, 45, said('Kahve hazır!')],
  [1009, 1002, 90, said('شفت المباراة؟')],
  ...allCards(1007, 1008).map((element): Row => [1007, 1008, 50, element]),
  ...allCards(1008, 1007).map((element): Row => [1008, 1007, 40, element]),
  ...[1001, 1002].flatMap((uid): Row[] => [
    [10_000, uid, 600, card('SystemComplexIMMsg', welcome)],
    [10_001, uid, 300, card('transferAccounts', transfer)],
    [
      10_002,
      uid,
      900,
      card('InviteActiveMsg', { event: 2, text: 'Dina is your friend now', userInfo: users.get(1004) }),
    ],
    [
      10_003,
      uid,
      60,
      card('InvitationNoticeMsg', {
        ...{ userBaseInfoDTO: users.get(1004), type: 4, content: '', material: '' },
        ...{ interactionType: 1, interactionId: 1 },
      }),
    ],
  ]),
]
export const firstMessages = (): FirstMessage[] =>
  rows().map(([from, to, minutesAgo, element]) => ({ from: `${from}`, to: `${to}`, minutesAgo, element }))
