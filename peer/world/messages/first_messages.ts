import type { ImElement } from '#/services/im/im_sdk'
import { origin } from '../../peer'
import { allCards, card } from './cards'
import { systemMessages } from './system_messages'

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
  ...{ titleEn: 'Coins received', titleAr: 'وصلتك كوينز', titleTr: 'Jeton geldi', titleId: 'Koin diterima' },
  ...{ uid: 1003, digitalCurrency: 1, num: 500, remark: 'Thank you', operationTimestamp: Date.UTC(2025, 5, 1) },
}
type Row = [from: number, to: number, minutesAgo: number, element: ImElement]
/** Messages that exist at the start. */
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
  ...systemMessages().flatMap(([from, minutesAgo, type, payload]) =>
    [1001, 1002].map((uid): Row => [from, uid, minutesAgo, card(type, payload, minutesAgo)]),
  ),
]
export const firstMessages = (): FirstMessage[] =>
  rows().map(([from, to, minutesAgo, element]) => ({ from: `${from}`, to: `${to}`, minutesAgo, element }))
