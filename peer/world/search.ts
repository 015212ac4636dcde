import { get, int, page, text, users } from '../peer'
import { isDeleted } from './people/accounts'
import { byHeat } from './room/rooms'

const search = { keyword: text, pageNum: int, pageSize: int }
const has = (keyword: string, ...texts: unknown[]) =>
  texts.some((one) => `${one}`.toLowerCase().includes(keyword.trim().toLowerCase()))
get('/api/search/userInfo', search, ({ keyword, pageNum, pageSize }) => {
  const found = [...users.values()].filter(
    (user) => user.nick && !isDeleted(user.uid) && has(keyword, user.nick, user.userNo),
  )
  return { total: found.length, list: page(found, pageNum, pageSize) }
})
get('/api/search/roomInfo', search, ({ keyword, pageNum, pageSize }) => {
  const found = byHeat().filter(({ info }) => has(keyword, info.title, info.roomNo))
  const list = page(found, pageNum, pageSize).map(({ info }) => ({ ...info, countryCode: info.country }))
  return { total: found.length, list }
})
