import { inLanguage, userLanguages } from '../../languages'
import { anyJson, DAY, get, int, list, now, onReset, post, table, text, type User } from '../../peer'
import { worthOf } from '../room/gift_wall'
import { currentRooms, rooms, showSeats } from '../room/rooms'
import { profileListeners, urlOf } from './accounts'
import { counts, recordVisit, userOf, withRelation } from './relations'

const described = (user: User) => ({ ...counts(user), receiveGiftValue: worthOf(user.uid), userBaseInfo: user })
get('/api/user/mine', {}, ({ user }) => described(user))
post('/api/user/get', { uid: int }, ({ uid }) => described(userOf(uid)))
get('/api/user/homepage/get', { targetUid: int }, ({ targetUid, user }) => {
  const target = userOf(targetUid > 70_000 ? targetUid - 70_000 : targetUid) // also accepts the user's number
  recordVisit(user, target)
  const ownRoom = rooms.get(`${target.roomId}`)
  const place = rooms.get(currentRooms.get(target.uid) ?? '')
  const isOnMic = place?.seats.some(({ roomUserBaseDto }) => roomUserBaseDto?.userBase.uid === target.uid)
  const userBaseInfo = { ...withRelation(user, target), ...(isOnMic && { friendInMic: place?.info.roomId }) }
  return {
    ...described(target),
    userBaseInfo,
    userRelation: userBaseInfo.followRelation,
    privatePhotoVOS: album(target.uid),
    userInRoomInfo: place?.info,
    blackMagJson: target.blocked ? inLanguage(ban(targetUid), userLanguages.get(user.uid)) : null,
    roomInMicNum: ownRoom?.seats.filter((seat) => seat.roomUserBaseDto).length,
  }
})

const ban = (uid: number) => ({
  uid,
  isBlack: true,
  blackType: 1,
  blackSTime: now() - DAY,
  blackETime: now() + 6 * DAY,
  blackRemark: 'Advertising',
})

profileListeners.push(({ uid }) => {
  const place = rooms.get(currentRooms.get(uid) ?? '')
  if (place) showSeats(place)
})

interface Photo {
  id: number
  uid: number
  photoUrl: string
  sort: number
  status: number
  createTime: string
  updateTime: string
}
const album = table((_uid: number): Photo[] => [])
let photos = 0
onReset(() => {
  photos = 0
})
get('/api/user/privatePhoto/listPrivatePhoto', {}, ({ user }) => ({
  privatePhotoVOS: album(user.uid),
  photoMaxAmount: 9,
}))
/** Both endpoints receive the complete album, and replace the old one. */
for (const name of ['addPrivatePhoto', 'editOrDeletePrivatePhoto'])
  post(`/api/user/privatePhoto/${name}`, { privatePhotoList: list(anyJson) }, ({ privatePhotoList, user }) => {
    const time = new Date(now()).toISOString()
    const next = (privatePhotoList as Photo[]).map(({ id, photoUrl, sort }) => ({
      ...(album(user.uid).find((photo) => photo.id === id) ?? { id: ++photos, createTime: time }),
      uid: user.uid,
      photoUrl: urlOf(photoUrl),
      sort,
      status: 0,
      updateTime: time,
    }))
    album(user.uid).splice(0, Infinity, ...next)
    return true
  })

post('/api/report', { reportType: int, reportId: int, description: text }, () => null)
