import { asset, get, int, opt, page, text, users } from '../peer'
import { hasLuckyBag } from './room/lucky_bags'
import { isPk } from './room/pk'
import { activeRocket } from './room/rocket'
import { byHeat, heat, type Room, roomHistory, rooms } from './room/rooms'

const inMicNum = ({ seats }: Room) => seats.filter((seat) => seat.roomUserBaseDto).length

const roomTypes = [
  { en: 'Other', ar: 'أخرى', tr: 'Diğer', id: 'Lainnya' },
  { en: 'Chat', ar: 'دردشة', tr: 'Sohbet', id: 'Obrolan' },
  { en: 'Big win', ar: 'فوز كبير', tr: 'Büyük kazanç', id: 'Menang besar' },
  { en: 'Treasure', ar: 'كنز', tr: 'Hazine', id: 'Harta karun' },
]
const typeOf = ({ info }: Room) => roomTypes[info.roomTypeValue] ?? roomTypes[0]!

/** Returns the fields that all lists of rooms share. */
const card = (one: Room) => ({
  roomId: one.info.roomId,
  roomNo: one.info.roomNo,
  title: one.info.title,
  country: one.info.country,
  cover: one.info.avatar,
  uid: one.info.roomUid,
  type: one.info.roomTypeValue,
  score: heat(one),
  online: one.members.size,
  inMicNum: inMicNum(one),
})
/** Frame around the cover of the most popular room. */
const crownFrame = { goodsId: 9, goodsType: 9, icon: asset('home_square_border.webp') }
get('/api/home/room/recommend', { page: int, country: opt(text) }, ({ page: pageNum, country }) => {
  const chosen = byHeat().filter(({ info }) => !country || info.country === country)
  const [hottest] = byHeat()
  return page(chosen, pageNum, 20).map((one) => {
    const { roomId, roomUid } = one.info
    return {
      ...card(one),
      hot: heat(one),
      hotStr: `${(heat(one) / 1000).toFixed(1)}K`,
      nameEn: typeOf(one).en,
      nameAr: typeOf(one).ar,
      isPk: isPk(roomId),
      thereOneLuckyBox: hasLuckyBag(roomId),
      audienceTop5: { roomAudience: [...one.members.values()].slice(0, 5), audienceCount: one.members.size },
      rocketRoomScheduleInfoListResp: activeRocket(roomId),
      roomFrame: one === hottest ? { ...crownFrame, userId: roomUid } : null,
    }
  })
})

/** Returns rooms with a friend on a seat. Here, everybody on a seat counts as a friend. */
get('/api/user/homepage/friends/play', {}, ({ user }) =>
  byHeat().flatMap((one) => {
    const friend = one.seats.find((seat) => seat.roomUserBaseDto)?.roomUserBaseDto?.userBase
    if (!friend || friend === user) return []
    const { roomId, avatar, title, roomDesc, roomTypeValue } = one.info
    return {
      ...{ roomId, avatar, title, roomDesc, roomTypeValue },
      type: 1,
      uid: friend.uid,
      inMicNum: inMicNum(one),
      userBaseInfo: friend,
      rocketRoomScheduleInfoListResp: activeRocket(roomId),
      label: roomTypeValue - 1,
    }
  }),
)
get('/api/follow/room/queryRelated', { page: int, pageSize: int }, ({ page: pageNum, pageSize, user }) => {
  const visited = [...roomHistory(user.uid).visited].reverse().flatMap((roomId) => rooms.get(roomId) ?? [])
  return page(visited, pageNum, pageSize).map((one) => ({
    ...card(one),
    typeName: typeOf(one).en,
    typeNameVO: typeOf(one),
    userBaseInfo: users.get(one.info.roomUid),
  }))
})
