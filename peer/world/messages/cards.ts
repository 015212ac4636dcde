import type { ImElement } from '#/services/im/im_sdk'
import { HOUR, MINUTE, now, origin, run } from '../../peer'
import '../moments/moments'
import '../parties'
import { invitation } from '../people/relations'
import { room } from '../room/rooms'

const demo = (file: string) => `${origin}/demo/${file}`
export const inAll = (en: string, ar: string, tr: string, id: string) => ({ en, ar, tr, id })

/** Creates a card or a system message: any message that is neither a text nor a picture. */
export const card = (type: string, payload: object, minutesAgo = 0): ImElement => ({
  type: 'custom',
  data: JSON.stringify({ type, payload: JSON.stringify(payload), timestamp: now() - MINUTE * minutesAgo }),
})

/** Returns one card of each kind that user `by` can send to user `to`, or that the server sends in the user's name. */
export function allCards(by: number, to: number): ImElement[] {
  const party = (partyId: number) => run('GET /api/room/party/detail', { partyId }, by) as object
  const moment = (id: number, type: number, ...files: string[]) => ({
    ...{ id, type, uid: by, targets: `${to}`, status: 1, context: '', longitude: 46.7, latitude: 24.7 },
    ...{ address: 'Riyadh', createTime: now(), material: files.map(demo).join() },
  })
  const picMap = inAll('stage', 'desert', 'stage', 'stage')
  for (const language of Object.keys(picMap) as (keyof typeof picMap)[])
    picMap[language] = demo(`covers/${picMap[language]}.webp`)
  const notice = {
    picMap,
    titleMap: inAll('The song contest begins', 'انطلقت مسابقة الغناء', 'Şarkı yarışması başlıyor', ''),
    routeUrl: 'vomo:///main/rank',
  }
  const textMap = inAll('Sing every evening until Friday.', 'غنِّ كل مساء حتى الجمعة.', '', '')
  const invite = (id: number, type: number, inviteStatus = 0) => {
    invitation(by * 10 + id).inviteStatus = inviteStatus
    return { id: by * 10 + id, type, channel: 1, uid: by, expirationTime: now() + 48 * HOUR }
  }
  const transfer = {
    ...{ titleEn: 'Transfer', titleAr: 'تحويل', titleTr: 'Aktarım', titleId: 'Transfer' },
    ...{ uid: to, operationTimestamp: now() - HOUR },
  }
  return [
    card('shareRoom', { ...room('500').info, isFollow: false }),
    card('shareParty', party(1)),
    card('shareParty', party(4)),
    card('InvitationIMMsg', moment(1, 1, 'covers/beach.webp')),
    card('InvitationIMMsg', moment(2, 3, 'covers/coffee.webp', 'covers/city.webp')),
    card('InvitationIMMsg', moment(3, 2, 'props/sports_car.mp4')),
    card('shareWhatsapp', { phone: '+966 55 500 0142', routeUrl: `${origin}/h5/wallet/index.html` }),
    card('shareBanner', notice),
    card('shareOfficial', { ...notice, textMap }),
    card('AgentSendsInviteIMMsg', invite(1, 1)),
    card('AgentSendsInviteIMMsg', invite(2, 2)),
    card('ChannelSendsInviteIMMsg', invite(3, 3)),
    card('AgentSendsInviteIMMsg', invite(4, 1, 1)),
    card('AgentSendsInviteIMMsg', invite(5, 2, 2)),
    card('ChannelSendsInviteIMMsg', invite(6, 3, 3)),
    card('TransferNoticeIMMsg', { id: 'T100', digitalCurrency: 1, role: 1, targetRole: 2, amount: 25_000 }),
    card('TransferNoticeIMMsg', { id: 'T101', digitalCurrency: 3, role: 2, targetRole: 1, amount: 1234.5 }),
    card('transferAccounts', { ...transfer, digitalCurrency: 1, num: 500, remark: 'Thank you for the song!' }),
    card('transferAccounts', { ...transfer, digitalCurrency: 4, num: 20, remark: '' }),
    card('SystemSendGiftStore', {
      icon: demo('props/moonlit_frame.webp'),
      name: 'Moonlit frame',
      count: 7,
      targetUserId: to,
    }),
    card('SystemSendGiftStore', {
      icon: demo('props/sports_car.webp'),
      name: 'Sports car',
      count: -1,
      targetUserId: to,
    }),
    card('TextIMMsg', { text: 'Welcome! Ask me anything.' }),
    card('Vip', {}),
  ]
}
