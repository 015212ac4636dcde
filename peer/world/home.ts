import { get, int, opt, text } from '../peer'
import { rooms } from './rooms'

/** The fullest rooms first, twenty a page. */
get('/api/home/room/recommend', { page: int, country: opt(text) }, ({ page, country }) =>
  [...rooms.values()]
    .filter(({ info }) => !country || info.country === country)
    .sort((a, b) => b.members.size - a.members.size)
    .slice((page - 1) * 20, page * 20)
    .map(
      ({
        info: { roomId, roomNo, title, country, avatar, roomUid, roomTypeValue, roomGiftWeekVal },
        members,
        seats,
      }) => ({
        roomId,
        roomNo,
        title,
        country,
        cover: avatar,
        uid: roomUid,
        type: roomTypeValue,
        score: roomGiftWeekVal,
        online: members.size,
        inMicNum: seats.filter((seat) => seat.roomUserBaseDto).length,
        isPk: false,
      }),
    ),
)
