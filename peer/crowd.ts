import { setTimeout as sleep } from 'node:timers/promises'
import { randomItem } from '#/utils/numbers'
import { control } from './control'
import { userLanguages } from './languages'
import { users } from './peer'
import { isNewcomer } from './world/people/people'
import { announceBigWin, announceRoomWin, announceWin } from './world/room/lobby'
import { room, rooms, seatOf } from './world/room/rooms'

/** Conversations for the room chat. Each row is one conversation, with one text per message. */
const english = [
  ['Good evening everybody', 'Good evening! How was your day?', 'Long, but now I am here', 'Then lean back and listen'],
  ['Who sings next?', 'Me, give me a minute', 'We are waiting', 'No pressure at all 😄'],
  ['That voice!', 'Goosebumps', 'Thank you, you are too kind'],
  ['Where is everybody from?', 'Cairo, and you?', 'Izmir. We should all meet one day', 'I bring the tea'],
  ['Is it raining at your place too?', 'Since this morning', 'Perfect weather for songs'],
  ['Can somebody play something slow?', 'I have my oud here', 'Yes please!'],
  ['I learned this song from my grandmother', 'You can hear that it means something to you'],
  ['Tea or coffee?', 'Tea, always', 'Coffee. I still have work to do', 'At this hour?'],
  ['What are you all watching these days?', 'Nothing, I am here every night', 'Same 😂'],
  ['The seat beside me is free', 'I only listen today', 'Listeners are welcome too'],
  ['One more!', 'One more!', 'Fine, one more. Then I need water'],
  ['Happy birthday to my sister, she listens with me', 'Happy birthday!', 'Many happy years 🎂'],
]
const arabic = [
  ['مساء الخير جميعًا', 'مساء النور، كيف حالكم؟', 'بخير والحمد لله', 'نورت الغرفة'],
  ['من يغني الآن؟', 'دوري بعد هذه الأغنية', 'نحن في انتظارك'],
  ['صوتك جميل جدًا', 'شكرًا من القلب', 'نريد أغنية أخرى'],
  ['من أي مدينة أنتم؟', 'أنا من جدة', 'وأنا من القاهرة', 'أهلًا وسهلًا بالجميع'],
  ['شاي أم قهوة؟', 'قهوة بالهيل طبعًا', 'وأنا مثلك'],
  ['هل سمعتم هذه الأغنية من قبل؟', 'نعم، تذكرني بأيام الجامعة', 'أيام جميلة'],
  ['الجو رائع الليلة', 'وعندنا مطر خفيف', 'ما أجمل المطر مع الموسيقى'],
  ['المقعد فارغ، تفضل', 'شكرًا، سأستمع قليلًا ثم أصعد'],
]
/**
 * Number of simulated guests who come and go, by room. In the other rooms, only the users who sit there anyway write.
 */
const guests: Record<string, number> = { 500: 6, 502: 3, 505: 2 }

const happens = (chance: number) => Math.random() < chance
const around = (seconds: number) => sleep(1000 * seconds * (0.5 + Math.random()))

/** Simulates users in all rooms: they come and go, take seats, speak, write and send gifts. */
export function startCrowd(): void {
  for (const roomId of rooms.keys()) {
    void animate(roomId, guests[roomId] ?? 0)
    void speak(roomId)
  }
  void win()
}

async function win() {
  for (let i = 0; ; i++) {
    await around(8)
    announceWin()
    if (i % 8 === 0) announceBigWin()
  }
}

/** Whether a user is simulated: the example users from 1011 on, until an application signs in as one of them. */
export const isSimulated = (uid: number) => uid > 1010 && !isNewcomer(uid) && !userLanguages.has(uid)
const crowdIn = (roomId: string) => [...room(roomId).members.keys()].filter(isSimulated)
/** Calls an endpoint for a simulated user. Returns null if it is refused, for example because the user is silenced. */
const act = (uid: number, path: string, given: object) =>
  control.as(uid, `POST /api/${path}`, { ...given }).catch(() => null)

async function animate(roomId: string, size: number) {
  const isArabic = /\p{Script=Arabic}/u.test(room(roomId).info.title)
  let talk: readonly string[] = []
  let line = 0
  let writer = 0
  const write = (uid: number, data: string, event = 'RoomScreenMessageEvent') =>
    act(uid, 'room/msg/push', { roomId, event, data })
  const arrive = async () => {
    const busy = Object.keys(guests).flatMap(crowdIn)
    const guest = randomItem([...users.keys()].filter((uid) => isSimulated(uid) && !busy.includes(uid)))
    if (!guest) return
    await act(guest, 'room/inRoom', { roomId, roomPasswd: '' })
    await control.as(guest, 'GET /api/room/inRoom/sendPropInfo', { roomId })
    const seat = room(roomId).seats.find(({ isLock, roomUserBaseDto }) => !isLock && !roomUserBaseDto)
    if (seat && happens(0.7)) await act(guest, 'room/mic/up', { roomId, position: seat.position })
    await write(guest, 'Joined room', 'RoomScreenEnterRoomMessageEvent')
  }

  for (let i = 0; i < size; i++) await arrive()
  for (;;) {
    await around(size > 5 ? 5 : 12)
    const here = crowdIn(roomId)
    for (const uid of here) void act(uid, 'room/mic/heartbeat', { roomId })
    if (here.length < size && happens(0.3)) await arrive()
    if (here.length && size && happens(0.05)) await act(randomItem(here)!, 'room/outRoom', { roomId })

    if (here.length && happens(0.5)) announceRoomWin(roomId, randomItem(here)!)

    if (here.length < 2) continue
    if (line === talk.length) [talk, line] = [randomItem(isArabic === happens(0.8) ? arabic : english)!, 0]
    writer = randomItem(here.filter((uid) => uid !== writer)) ?? writer
    const sitting = here.find((uid) => uid !== writer && seatOf(room(roomId), users.get(uid)!))
    if (sitting && happens(0.2)) await give(writer, sitting, roomId)
    else await write(writer, talk[line++]!)
  }
}

/** Ids of the gifts that simulated users choose from: mostly roses (101), now and then a luxury gift (301). */
const favourites = [101, 101, 101, 102, 103, 106, 201, 202, 301]
/** Sends a gift, often several times in a row as a combo. */
async function give(uid: number, target: number, roomId: string) {
  const order = { roomId, targetUids: [target], sendType: 1, giftSource: 1, comboCount: 1 }
  const gift = { giftId: randomItem(favourites), giftCount: randomItem([1, 1, 3, 8]) }
  for (let comboId: unknown = ''; comboId !== null; ) {
    comboId = await act(uid, 'gift/send', { ...order, ...gift, comboId })
    if (happens(0.4)) return
    await sleep(700)
  }
}

/** Shows one user on a seat as speaking for some seconds, then another one. There is no sound. */
async function speak(roomId: string) {
  for (;;) {
    await around(1)
    const open = room(roomId).seats.filter(({ roomUserBaseDto, isMute }) => roomUserBaseDto && !isMute)
    const uid = randomItem(open.map((seat) => seat.roomUserBaseDto!.userBase.uid).filter(isSimulated))
    if (!uid) continue
    const say = (volume: number) => control.push(`voice:${roomId}`, 'speaking', { from: `${uid}`, uid, volume })
    say(120)
    await around(5)
    say(0)
  }
}
