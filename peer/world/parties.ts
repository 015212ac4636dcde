import { push } from '../link'
import {
  bool,
  DAY,
  get,
  int,
  list,
  MINUTE,
  now,
  onReset,
  origin,
  page,
  picture,
  post,
  refuse,
  run,
  text,
  type User,
  users,
} from '../peer'
import { urlOf } from './people/accounts'
import { userOf } from './people/relations'
import { room } from './room/rooms'

const STATUS = { live: 1, waits: 2, ended: 3, cancelled: 4 }

const tags = [
  ['🎤', 'Singing', 'غناء', 'Şarkı', 'Menyanyi'],
  ['🎮', 'Games', 'ألعاب', 'Oyun', 'Permainan'],
  ['💬', 'Talk', 'حديث', 'Sohbet', 'Obrolan'],
  ['⚽', 'Football', 'كرة القدم', 'Futbol', 'Sepak bola'],
  ['🎂', 'Birthday', 'عيد ميلاد', 'Doğum günü', 'Ulang tahun'],
  ['📖', 'Poetry', 'شعر', 'Şiir', 'Puisi'],
] as const
const tagOf = (id: number) => {
  const [letter, enName, arName, trName, idName] = tags[id - 1] ?? refuse('There is no such tag')
  return { id, enName, arName, trName, idName, tagPic: picture(letter), seqNo: id }
}
get('/api/room/party/tagList', {}, () => tags.map((_, i) => tagOf(i + 1)))

interface Plan {
  picUrl: string
  topic: string
  description: string
  duration: number
  beginTime: number
  tagIds: number[]
}
interface Party extends Plan {
  partyId: number
  host: User
  isCancelled: boolean
  reminded: Set<number>
  changedAt: number
  beginning?: NodeJS.Timeout
}
const parties: Party[] = []
const plan = (host: User, given: Plan): Party => {
  const partyId = parties.length + 1
  const party: Party = { ...given, host, partyId, isCancelled: false, reminded: new Set(), changedAt: now() }
  parties.push(party)
  scheduleReminders(party)
  return party
}

/** Schedules the reminders that are sent when a party begins. */
function scheduleReminders(party: Party): void {
  clearTimeout(party.beginning)
  const left = party.beginTime - now()
  if (left > DAY) party.beginning = setTimeout(() => scheduleReminders(party), DAY).unref()
  else if (left > 0) party.beginning = setTimeout(() => remind(party), left).unref()
}
function remind({ partyId, topic, host, reminded }: Party): void {
  const { uid, roomId } = host
  const payload = {
    titleMap: { en: 'The party begins', ar: 'بدأت الحفلة', tr: 'Parti başlıyor', id: 'Party dimulai' },
    event: 2,
    eventPayload: JSON.stringify({
      partyId,
      notifyEvent: 1,
      topic,
      uid,
      roomId,
      roomNo: room(`${roomId}`).info.roomNo,
    }),
  }
  const data = JSON.stringify({ type: 'SystemComplexIMMsg', payload: JSON.stringify(payload), timestamp: now() })
  for (const uid of reminded) run('RPC im/receive', { from: '10000', element: { type: 'custom', data } }, uid)
}

/** Parties at the start. `begins` is in minutes from now, `duration` in minutes. */
const planned: [topic: string, cover: string, tagIds: number[], duration: number, begins: number][] = [
  ['Friday song contest', 'stage', [1], 120, -30],
  ['ليلة الشعر', 'poetry', [6, 3], 90, -10],
  ['Treasure hunt', 'games', [2], 60, -20],
  ["Zoe's birthday", 'party', [5], 120, 45],
  ['مشاهدة المباراة معاً', 'football', [4], 150, 180],
  ['Stories by the fire', 'campfire', [3], 60, 26 * 60],
  ['Morning coffee talk', 'coffee', [3], 30, 40 * 60],
  ['Vinyl night', 'vinyl', [1], 90, -26 * 60],
]
onReset(() => {
  for (const { beginning } of parties) clearTimeout(beginning)
  parties.length = 0
  for (const [i, [topic, cover, tagIds, duration, begins]] of planned.entries()) {
    const party = plan(userOf(1012 + i), {
      topic,
      description: 'Everybody is welcome. Bring a friend!',
      picUrl: `${origin}/demo/covers/${cover}.webp`,
      duration,
      beginTime: now() + begins * MINUTE,
      tagIds,
    })
    for (let uid = 1003; uid < 1003 + 2 * i; uid++) party.reminded.add(uid)
  }
})

function statusOf({ isCancelled, beginTime, duration }: Party): number {
  if (isCancelled) return STATUS.cancelled
  if (now() < beginTime) return STATUS.waits
  return now() < beginTime + duration * MINUTE ? STATUS.live : STATUS.ended
}
/** Returns a time in UTC, such as "2026-01-31 18:00:00". The text doesn't name its time zone. */
const written = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ')
const shown = (party: Party, viewer: User) => {
  const { partyId, host, picUrl, topic, description, duration, beginTime, tagIds, reminded, isCancelled } = party
  const roomId = `${host.roomId}`
  return {
    ...{ partyId, picUrl, topic, description, duration, roomId },
    uid: host.uid,
    beginTime: written(beginTime),
    endTime: written(beginTime + duration * MINUTE),
    subscribeNum: reminded.size,
    enable: 1,
    createTime: written(party.changedAt),
    updateTime: written(party.changedAt),
    createUserInfo: host,
    onlineNum: room(roomId).members.size,
    cancle: isCancelled,
    status: statusOf(party),
    partyTags: tagIds.map(tagOf),
    subscribeUserList: [...reminded].slice(0, 3).map(userOf),
    isSubscribe: reminded.has(viewer.uid),
    receiveTotalVal: ranking(party).reduce((sum, { giftVal }) => sum + giftVal, 0),
    sendTotalVal: ranking(party).reduce((sum, { giftVal }) => sum + giftVal, 0),
  }
}
const partyOf = (partyId: number) => parties[partyId - 1] ?? refuse('This party is gone')

const lists: Record<number, (party: Party, user: User) => boolean> = {
  1: (party) => statusOf(party) === STATUS.live,
  2: (party) => statusOf(party) === STATUS.waits,
  3: ({ reminded }, { uid }) => reminded.has(uid),
  4: ({ host }, user) => host === user,
}
get('/api/room/party/list', { type: int, pageNum: int }, ({ type, pageNum, user }) => {
  const chosen = parties.filter((party) => lists[type]?.(party, user)).sort((a, b) => a.beginTime - b.beginTime)
  return page(chosen, pageNum, 10).map((party) => shown(party, user))
})
const ofParty = { partyId: int }
get('/api/room/party/detail', ofParty, ({ partyId, user }) => shown(partyOf(partyId), user))
post(
  '/api/room/party/getPartyListByRoomId',
  { roomId: text, history: bool, pageNum: int },
  ({ roomId, history, pageNum, user }) =>
    page(
      parties.filter((party) => party.host.roomId === roomId && statusOf(party) >= STATUS.ended === history),
      pageNum,
      10,
    ).map((party) => shown(party, user)),
)
get('/api/room/party/followerList', { ...ofParty, pageNum: int }, ({ partyId, pageNum }) => {
  const { reminded } = partyOf(partyId)
  return { total: reminded.size, list: page([...reminded], pageNum, 10).map(userOf) }
})

/**
 * Returns the guests of a party with the value of the gifts that they have sent. Before the party begins, it is empty.
 */
function ranking(party: Party) {
  if (now() < party.beginTime || party.isCancelled) return []
  return [...users.values()].slice(party.partyId, party.partyId + 12).map((user, i) => ({
    ...user,
    giftVal: Math.round((9000 * party.duration) / (i + 1) ** 2),
    giftCount: 40 - 3 * i,
    giftValReek: 0,
  }))
}
get('/api/room/party/rank', { ...ofParty, type: int, pageNum: int }, ({ partyId, pageNum }) => {
  const lines = ranking(partyOf(partyId))
  return { total: lines.length, list: page(lines, pageNum) }
})

const filled = { picUrl: text, topic: text, description: text, duration: int, beginTime: int, tagIdList: list(text) }
function ownParty(partyId: number, user: User): Party {
  const party = partyOf(partyId)
  if (party.host !== user || statusOf(party) !== STATUS.waits) refuse('This party cannot be modified')
  return party
}
function checked({ picUrl, tagIdList, ...rest }: Omit<Plan, 'tagIds'> & { tagIdList: readonly string[] }): Plan {
  if (rest.beginTime < now()) refuse('Choose a later time for the party')
  return { ...rest, picUrl: urlOf(picUrl), tagIds: tagIdList.map(Number) }
}
post('/api/room/party/preCheck', {}, ({ user }) => {
  if (!user.roomId) refuse('Open a room first')
})
post('/api/room/party/create', filled, ({ user, ...given }) => {
  if (!user.roomId) refuse('Open a room first')
  const party = shown(plan(user, checked(given)), user)
  const ids = [...room(party.roomId).members.keys()].map(String)
  push(`room:${party.roomId}`, 'RoomPartyEvent', JSON.stringify(party), { toType: 'EXCLUDE_OTHER', ids })
})
post('/api/room/party/update', { ...ofParty, ...filled }, ({ partyId, user, ...given }) => {
  const party = ownParty(partyId, user)
  Object.assign(party, checked(given), { changedAt: now() })
  scheduleReminders(party)
})
post('/api/room/party/cancle', ofParty, ({ partyId, user }) => {
  const party = ownParty(partyId, user)
  party.isCancelled = true
  clearTimeout(party.beginning)
})
const REMIND = 1
post('/api/room/party/subscribe', { ...ofParty, type: int }, ({ partyId, type, user }) => {
  const party = partyOf(partyId)
  party.reminded[type === REMIND ? 'add' : 'delete'](user.uid)
  return shown(party, user)
})
