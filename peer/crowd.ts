import { control } from './control'

const lines = ['Hello everybody', 'Nice song!', 'Who sings next?', 'Welcome to the party', 'Good evening', 'One more!']
const any = <T>(list: T[]) => list[Math.floor(Math.random() * list.length)]!

/** Six people keep a room alive: four of them sit, and all the time somebody speaks, writes or gives. */
export async function startCrowd(roomId = '500') {
  const crowd = [1010, 1011, 1012, 1013, 1014, 1015]
  const seated = crowd.slice(0, 4)
  const as = (uid: number, name: string, given: object = {}) =>
    control.as(uid, name, { roomId, ...given }).catch(() => null)
  for (const uid of crowd) await as(uid, 'POST /api/room/inRoom', { roomPasswd: '' })
  for (const [i, uid] of seated.entries()) await as(uid, 'POST /api/room/mic/up', { position: i + 1 })

  const speak = (uid: number, volume: number) =>
    control.push(`voice:${roomId}`, 'speaking', { from: `${uid}`, uid, volume })
  const write = () => as(any(crowd), 'POST /api/room/msg/push', { event: 'RoomScreenMessageEvent', data: any(lines) })
  const gift = { giftId: 101, giftCount: 8, comboCount: 1, giftSource: 1, sendType: 1, comboId: '' }
  const give = () => as(any(crowd), 'POST /api/gift/send', { ...gift, targetUids: [any(seated)] })
  setInterval(() => {
    for (const uid of crowd) void as(uid, 'POST /api/room/mic/heartbeat')
    for (const uid of seated) speak(uid, any([0, 0, 120]))
    void any([write, write, give])()
  }, 4000)
}
