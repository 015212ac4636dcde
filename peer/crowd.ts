import { setTimeout as sleep } from 'node:timers/promises'
import { anyOf } from '#/utils/numbers'
import { control } from './control'
import { users } from './peer'
import { letWin, tellBigWin, tellWin } from './world/room/lobby'
import { room, rooms, seatOf } from './world/room/rooms'

/** What people say to each other, one line after the other. */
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
/** How many guests come and go in some of the quiet rooms. In the others, only those talk who are there anyway. */
const guests: Record<string, number> = { 500: 6, 502: 3, 505: 2 }

const happens = (chance: number) => Math.random() < chance
const around = (seconds: number) => sleep(1000 * seconds * (0.5 + Math.random()))

/** Has people come and go, sit down, speak, write and give, everywhere in a calm rhythm. */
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
    tellWin()
    if (i % 8 === 0) tellBigWin()
  }
}

/** The first ten accounts are left to those who sign in. */
const crowdIn = (roomId: string) => [...room(roomId).members.keys()].filter((uid) => uid > 1010)
/** Whoever was thrown out or silenced just doesn't. */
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
    const guest = anyOf([...users.keys()].filter((uid) => uid > 1010 && !busy.includes(uid)))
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
    if (here.length && size && happens(0.05)) await act(anyOf(here)!, 'room/outRoom', { roomId })

    if (here.length && happens(0.5)) letWin(roomId, anyOf(here)!)

    if (here.length < 2) continue
    if (line === talk.length) [talk, line] = [anyOf(isArabic === happens(0.8) ? arabic : english)!, 0]
    writer = anyOf(here.filter((uid) => uid !== writer)) ?? writer
    const sitting = here.find((uid) => uid !== writer && seatOf(room(roomId), users.get(uid)!))
    if (sitting && happens(0.2)) await give(writer, sitting, roomId)
    else await write(writer, talk[line++]!)
  }
}

/** Mostly roses; now and then something that the whole room looks at. */
const favourites = [101, 101, 101, 102, 103, 106, 201, 202, 301]
/** Somebody gives, maybe again and again. */
async function give(uid: number, target: number, roomId: string) {
  const order = { roomId, targetUids: [target], sendType: 1, giftSource: 1, comboCount: 1 }
  const gift = { giftId: anyOf(favourites), giftCount: anyOf([1, 1, 3, 8]) }
  for (let comboId: unknown = ''; comboId !== null; ) {
    comboId = await act(uid, 'gift/send', { ...order, ...gift, comboId })
    if (happens(0.4)) return
    await sleep(700)
  }
}

/** One of those who sit has the word, then another. */
async function speak(roomId: string) {
  for (;;) {
    await around(1)
    const open = room(roomId).seats.filter(({ roomUserBaseDto, isMute }) => roomUserBaseDto && !isMute)
    const uid = anyOf(open.map((seat) => seat.roomUserBaseDto!.userBase.uid).filter((uid) => uid > 1010))
    if (!uid) continue
    const say = (volume: number) => control.push(`voice:${roomId}`, 'speaking', { from: `${uid}`, uid, volume })
    say(120)
    await around(5)
    say(0)
  }
}
