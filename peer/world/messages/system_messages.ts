import { asset, MINUTE, now, origin, users } from '../../peer'
import { inAll } from './cards'

const minutes = (count: number) => now() - MINUTE * count

const SYSTEM = 10_000
const WALLET = 10_001
const FRIENDS = 10_002
const INTERACTIONS = 10_003

const goods = (name: string, enName: string, arName: string, days: number) => ({
  ...{ goodsType: 1, goodsId: 1, goodsImg: `${origin}/demo/${name}.webp`, enName, arName },
  ...{
    days,
    enShowNumStr: `x${days} days`,
    arShowNumStr: `x${days} ${days > 10 ? 'يومًا' : 'أيام'}`,
    consumeType: 2,
    durationType: 2,
  },
})
const presents = () => [
  goods('props/royal_frame', 'Royal frame', 'إطار ملكي', 30),
  goods('props/sports_car', 'Sports car', 'سيارة رياضية', 7),
  goods('props/ember_bubble', 'Ember bubble', 'فقاعة الجمر', 7),
  goods('gifts/rose', 'Rose', 'وردة', 3),
]

const transfer = (digitalCurrency: number, num: number, minutesAgo: number, more = {}) => ({
  ...{ title: 'You have received', titleAr: 'وصلك', titleTr: 'Sana geldi', titleId: 'Kamu menerima' },
  ...{ digitalCurrency, num, sendTime: minutes(minutesAgo), linkUrl: 'vomo:///main/me-wallet', ...more },
})

const grade = (type: number, more = {}) => ({
  titleMap: inAll('You are a Duke now', 'أصبحت دوقًا', 'Artık bir düksün', 'Kamu sekarang Duke'),
  ...{ type, linkUrl: 'vomo:///main/me-aristocracy', ...more },
  aristocracyInfo: {
    ...{ aristocracyId: 4, iconUrl: asset('aristocracy_icon.webp'), day: 30 },
    nameMap: inAll('Duke', 'دوق', 'Dük', 'Duke'),
  },
})
const endsSoon = inAll(
  'It ends in <font color="#eab96c">3 days</font>',
  'ينتهي خلال <font color="#eab96c">3 أيام</font>',
  '<font color="#eab96c">3 gün</font> sonra bitiyor',
  'Berakhir dalam <font color="#eab96c">3 hari</font>',
)
const vip = (type: number, more = {}) => ({
  titleMap: inAll('Your VIP', 'عضوية VIP', 'VIP üyeliğin', 'VIP kamu'),
  ...{ type, linkUrl: 'vomo:///main/me-vip', sendUserNo: users.get(1002)?.userNo, ...more },
  vipInfo: { vipLevel: 4, iconUrl: asset('vip_center_icon.webp'), days: 7 },
})

const party = (partyId: number, notifyEvent: number, topic: string, titleMap: object, more = {}) => {
  const room = { uid: 1011 + partyId, roomId: `${510 + partyId}`, roomNo: 90_510 + partyId }
  return { titleMap, event: 2, eventPayload: JSON.stringify({ partyId, notifyEvent, topic, ...room, ...more }) }
}
const interaction = (type: number, uid: number) => ({
  ...{ userBaseInfoDTO: users.get(uid), type, interactionType: 1, interactionId: 1 },
})

/** Messages from the system accounts that exist at the start. */
export const systemMessages = (): [from: number, minutesAgo: number, type: string, payload: object][] => [
  [
    SYSTEM,
    9000,
    'SystemComplexIMMsg',
    {
      titleMap: inAll('Welcome to Vomo', 'أهلًا بك في Vomo', "Vomo'ya hoş geldin", 'Selamat datang di Vomo'),
      textMap: inAll(
        'Find a room that you like, take a seat, and say hello.',
        'ابحث عن غرفة تعجبك، واجلس على مقعد، وألقِ التحية.',
        'Sevdiğin bir oda bul, bir koltuğa otur ve merhaba de.',
        'Temukan room yang kamu suka, duduk, dan sapa semua.',
      ),
      ...{ picUrl: `${origin}/demo/banners/stars.webp`, linkUrl: 'vomo:///main/rank', event: 1 },
    },
  ],
  [
    SYSTEM,
    8990,
    'RewardPackSendIMMsg',
    {
      ...{ enTitle: 'Presents for a good start', arTitle: 'هدايا لبداية موفقة', trTitle: 'Hoş geldin hediyeleri' },
      ...{ idTitle: 'Hadiah selamat datang', text: '', linkUrl: '', list: presents() },
    },
  ],
  [
    SYSTEM,
    7000,
    'PrivatePhoto',
    {
      titleMap: inAll('Your photo', 'صورتك', 'Fotoğrafın', 'Foto kamu'),
      textMap: inAll('It can be seen now', 'يمكن رؤيتها الآن', 'Artık görünüyor', 'Sekarang bisa dilihat'),
      linkUrl: '',
    },
  ],
  [SYSTEM, 6000, 'Vip', vip(2)],
  [SYSTEM, 5900, 'Vip', vip(4, { propIcon: `${origin}/demo/props/royal_frame.webp` })],
  [SYSTEM, 5000, 'Vip', vip(1, { textMap: endsSoon })],
  [SYSTEM, 4500, 'Aristocracy', grade(2, { sendUserNo: users.get(1002)?.userNo })],
  [
    SYSTEM,
    4400,
    'Aristocracy',
    grade(3, { remarkMap: inAll('For your party', 'من أجل حفلتك', 'Partin için', 'Untuk party-mu') }),
  ],
  [SYSTEM, 4000, 'Aristocracy', grade(1, { textMap: endsSoon })],
  [SYSTEM, 3000, 'AgentSendsInviteIMMsg', { id: 1, uid: 1003, type: 1, channel: 2 }],
  [SYSTEM, 2990, 'AgentSendsVerificationCodeIMMsg', { code: '481203' }],
  [
    SYSTEM,
    1600,
    'SystemComplexIMMsg',
    party(8, 3, 'Vinyl night', inAll('The party is over', 'انتهت الحفلة', 'Parti bitti', 'Party selesai'), {
      ...{ settleGold: 500, receiveTotal: 23_456, onlineCount: 86, beginTime: minutes(1720), duration: 120 },
    }),
  ],
  [
    SYSTEM,
    1550,
    'SystemComplexIMMsg',
    party(
      4,
      4,
      "Zoe's birthday",
      inAll('Please choose another cover', 'يرجى اختيار غلاف آخر', 'Başka bir kapak seç', 'Pilih sampul lain'),
    ),
  ],
  [
    SYSTEM,
    600,
    'SystemComplexIMMsg',
    party(1, 1, 'Friday song contest', inAll('The party begins', 'بدأت الحفلة', 'Parti başlıyor', 'Party dimulai')),
  ],
  [WALLET, 2000, 'purseTransferAccountsImMsg', transfer(3, 1234, 2000)],
  [
    WALLET,
    300,
    'purseTransferAccountsImMsg',
    transfer(1, 500, 300, {
      ...{ uid: 1003, remark: 'Thank you for the songs on Friday!', remarkAr: 'شكراً على أغاني الجمعة!' },
      pic: `${origin}/demo/gifts/rose.webp`,
    }),
  ],
  [FRIENDS, 3000, 'InviteActiveMsg', { event: 1, text: 'Gus has left', userInfo: users.get(1007) }],
  [FRIENDS, 900, 'InviteActiveMsg', { event: 2, text: 'Dina is your friend now', userInfo: users.get(1004) }],
  ...[1, 3, 2, 4].map((type, i): [number, number, string, object] => [
    INTERACTIONS,
    90 - 10 * i,
    'InvitationNoticeMsg',
    interaction(type, 1003 + i),
  ]),
]
