import {
  DAY,
  get,
  int,
  now,
  onReset,
  opt,
  origin,
  page,
  picture,
  post,
  refuse,
  table,
  type User,
  users,
} from '../../peer'
import { userOf } from '../people/relations'
import { setBackground } from '../room/rooms'
import { firstRewards } from './recharge'
import { changeBalance } from './wallet'

const BACKGROUND = 6
/** The user's field for each type of prop. It holds the prop that the user wears, so that everybody sees it. */
const places: Record<number, string> = {
  2: 'bubble',
  3: 'avatarWidget',
  4: 'specialEffects',
  5: 'ripple',
  6: 'background',
  7: 'dynamicEffect',
  8: 'vehicle',
}
const demo = (name: string, icon: string, animation = '') => ({ name, icon: `props/${icon}`, animation })
const scene = (name: string, cover: string) => ({ name, icon: `covers/${cover}.webp`, animation: '' })
const shelves = {
  2: ['Ember', 'Midnight', 'Meadow', 'Lagoon'].map((name) => demo(name, `${name.toLowerCase()}_bubble.webp`)),
  3: [
    demo('Royal wings', 'royal_frame.webp', 'royal_frame.svga'),
    demo('Moonlit', 'moonlit_frame.webp', 'moonlit_frame.svga'),
    demo('Secret garden', 'garden_frame.webp', 'garden_frame.svga'),
    demo('Blue wave', 'ocean_frame.webp', 'ocean_frame.svga'),
    demo('Phoenix', 'phoenix_frame.webp', 'phoenix_frame.svga'),
    demo('Melody', 'melody_frame.webp', 'melody_frame.svga'),
  ],
  4: [demo('Ember ribbon', 'ember_entry.webp', 'ember_entry.svga')],
  5: [demo('Golden ripple', '🌟'), demo('Rose ripple', '🌹')],
  6: [scene('Night market', 'city'), scene('Desert camp', 'desert'), scene('Harbor', 'beach')],
  7: [demo('Royal wings', 'royal_frame.webp', 'royal_frame.svga')],
  8: [demo('Sports car', 'sports_car.webp', 'sports_car.mp4')],
}
const file = (path: string) => `${origin}/demo/${path}`
const catalogue = () =>
  Object.entries(shelves).flatMap(([type, props]) =>
    props.map(({ name, icon, animation }, i) => ({
      id: 100 * Number(type) + i + 1,
      type: Number(type),
      name,
      nameEn: name,
      icon: icon.endsWith('webp') ? file(icon) : picture(icon.slice(6)),
      animationUrl: animation && file(`props/${animation}`),
      markNewProduct: i ? 0 : 1,
      priceList: [7, 30, -1].map((day) => ({
        currencyType: 1,
        day,
        price: (300 * (i + 1) * (day === -1 ? 20 : day / 7)) | 0,
      })),
    })),
  )

interface Owned {
  id: number
  userId: number
  goodsId: number
  goodsType: number
  expireTime: number
  duration: number
  state: number
  [more: string]: unknown
}
/** Ids of props that some users wear from the start. */
const CAR = 801
const RIBBON = 401
const FRAMES = [302, 303, 304, 305, 306]
const WORN = 2
const bag = table((uid: number) => [own(uid, 302, 30), own(uid, 201, 7), own(uid, 601, -1), own(uid, 602, 30)])
onReset(() => {
  for (const user of users.values()) {
    if (user.uid % 6 === 1) {
      const frame = own(user.uid, FRAMES[Math.floor(user.uid / 6) % FRAMES.length]!, 30)
      give(user.uid, frame)
      wear(user, bag(user.uid).find(({ goodsId }) => goodsId === frame.goodsId)!, true)
    }
    if (user.uid > 1010 && user.uid % 4 === 2)
      for (const goodsId of [CAR, RIBBON]) {
        const prop = own(user.uid, goodsId, 30)
        give(user.uid, prop)
        wear(user, prop, true)
      }
  }
})
/** Returns a prop that lasts for some days, or with -1 forever. */
function own(userId: number, goodsId: number, day: number): Owned {
  const { type, name, icon, animationUrl } = catalogue().find(({ id }) => id === goodsId) ?? refuse('This is sold out')
  const expireTime = day < 0 ? -1 : now() + day * DAY
  const duration = day < 0 ? -1 : day * DAY
  return {
    id: 1000 * userId + goodsId,
    userId,
    goodsId,
    goodsType: type,
    name,
    icon,
    animationUrl,
    expireTime,
    duration,
    state: 1,
  }
}
function give(uid: number, prop: Owned): void {
  const owned = bag(uid).find(({ goodsId }) => goodsId === prop.goodsId)
  if (!owned) bag(uid).push(prop)
  else if (prop.expireTime < 0) Object.assign(owned, { expireTime: -1, duration: -1 })
  else if (owned.expireTime > 0) owned.expireTime += prop.duration
}

firstRewards.push((uid) => give(uid, own(uid, 301, 7)))

post('/api/shop/prop/getOnSalePropList', { type: int, pageNum: int, pageSize: int }, ({ type, pageNum, pageSize }) => {
  const props = catalogue().filter((prop) => prop.type === type)
  return {
    totalSize: props.length,
    totalPage: Math.ceil(props.length / pageSize),
    currentPage: pageNum,
    pageSize,
    shopPropList: page(props, pageNum, pageSize),
  }
})
post('/api/shop/prop/getNewProductFlag', {}, () => ({
  newProductFlagItemList: [0, 3, 8].map((type) => ({ type, markNewProduct: 1 })),
}))
post(
  '/api/shop/prop/purchaseOnSaleProp',
  { id: int, day: int, targetUserId: opt(int) },
  ({ id, day, targetUserId, user }) => {
    const prop = catalogue().find((prop) => prop.id === id) ?? refuse('This is sold out')
    const { price } = prop.priceList.find((option) => option.day === day) ?? refuse('This is sold out')
    const owner = userOf(targetUserId ?? user.uid)
    changeBalance(user.uid, -price, prop.name)
    give(owner.uid, own(owner.uid, id, day))
  },
)

get('/api/backpack/prop/list', { type: int, targetUid: opt(int) }, ({ type, targetUid, user }) =>
  bag(targetUid ?? user.uid).filter(({ goodsType }) => goodsType === type),
)
function wear(user: User, prop: Owned, isWorn: boolean, by = user): void {
  if (prop.goodsType === BACKGROUND) setBackground(user, isWorn ? `${prop.animationUrl || prop.icon}` : '', by)
  for (const other of bag(user.uid)) if (other.goodsType === prop.goodsType) other.state = 1
  if (isWorn) prop.state = WORN
  user[places[prop.goodsType]!] = isWorn ? prop : null
}
post(
  '/api/backpack/use/goods',
  { goodsId: int, useState: int, targetUid: opt(int) },
  ({ goodsId, useState, targetUid, user }) => {
    const owner = users.get(targetUid ?? 0) ?? user
    const prop = bag(owner.uid).find((prop) => prop.goodsId === goodsId) ?? refuse('You no longer have this')
    wear(prop.goodsType === BACKGROUND ? owner : user, prop, useState === 1, user)
    return ''
  },
)
post('/api/backpack/send/goods', { targetUid: int, id: int }, ({ targetUid, id, user }) => {
  const prop = bag(user.uid).find((prop) => prop.id === id) ?? refuse('You no longer have this')
  const owner = userOf(targetUid)
  if (prop.state === WORN) wear(user, prop, false)
  bag(user.uid).splice(bag(user.uid).indexOf(prop), 1)
  give(owner.uid, { ...prop, id: 1000 * owner.uid + prop.goodsId, userId: owner.uid })
})
