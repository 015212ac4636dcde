import { get, HOUR, int, now, onReset, opt, origin, post, refuse, table, text, type User, users } from '../../peer'
import { createToken, decrypt } from '../../seal'
import { people } from './people'

export const PASSWORD = '123456'
export const SMS_CODE = '1234'

/** A way to sign in: a phone number, or the name of an account at another service, which has no area code. */
interface Login {
  areaCode: string
  name: string
  password: string
  user: User
}
const logins: Login[] = []
/** Times at which users have deleted their accounts. Signing in again within 72 hours restores them. */
const deletions = new Map<number, number>()
const isGone = ({ uid }: User) => now() - (deletions.get(uid) ?? now()) > 72 * HOUR
const find = (areaCode: string, name: string) =>
  logins.find((login) => login.areaCode === areaCode && login.name === name && !isGone(login.user))
/** Whether an account has been deleted. Other users can't find it, even while it can still be restored. */
export const isDeleted = (uid: number): boolean => deletions.has(uid)

function signUp(areaCode: string, name: string, userStatus: string, password = ''): Login {
  const uid = 1001 + users.size
  const known = { uid, userNo: 70_000 + uid, nick: '', avatar: '', gender: 1, countryCode: 'SA', userStatus }
  const user: User = { ...known, createTime: now(), userLevel: {}, tagPicInfos: [] }
  const login = { areaCode, name, password, user }
  users.set(uid, user)
  logins.push(login)
  return login
}
onReset(() => {
  users.clear()
  logins.length = 0
  deletions.clear()
  for (const [i, { nick, profile }] of people.entries()) {
    const { user } = signUp('966', `${5550001 + i}`, 'USER_STATUS_NORMAL', PASSWORD)
    Object.assign(user, { nick, ...profile() })
  }
})

get('/api/user/hasUser', { phone: text, areaCode: text }, ({ phone, areaCode }) => {
  const login = find(areaCode, phone)
  return { hasUser: !!login, status: login?.user.userStatus ?? 'USER_STATUS_NONE' }
})
const TRIES = 5
/** Number of wrong guesses since the last code was sent to a phone number. */
const guesses = table((_number: string) => ({ wrong: 0 }))
const checkCode = (areaCode: string, phone: string, code: string) => {
  const tried = guesses(`${areaCode} ${phone}`)
  if (tried.wrong === TRIES) refuse('Ask for another code')
  if (code === SMS_CODE) return
  tried.wrong++
  refuse('Wrong verification code')
}
post('/oauth2/sendSms', { phoneNo: text, areaCode: text }, ({ phoneNo, areaCode }) => {
  guesses(`${areaCode} ${phoneNo}`).wrong = 0
})
/** Phone numbers whose code was entered correctly. */
const verified = new Set<string>()
onReset(() => verified.clear())
post('/oauth2/verify/code', { code: text, areaCode: text, smsCode: text }, ({ code, areaCode, smsCode }) => {
  checkCode(areaCode, code, smsCode)
  verified.add(`${areaCode} ${code}`)
})

const GOOGLE = 7
post(
  '/oauth2/login',
  { code: text, loginType: int, passwd: text, smsCode: text, areaCode: text },
  ({ code, loginType, passwd, smsCode, areaCode }) => {
    const known = find(areaCode, code)
    if (smsCode) checkCode(areaCode, code, smsCode)
    else if (loginType !== GOOGLE && (!known || decrypt(passwd) !== known.password))
      refuse('Wrong phone number or password')
    const { user } =
      known ?? signUp(areaCode, code, loginType === GOOGLE ? 'USER_STATUS_NEED_COMPLETE' : 'USER_STATUS_NEED_PASSWORD')
    deletions.delete(user.uid)
    return {
      token: createToken(user.uid, 'login'),
      uid: user.uid,
      status: user.userStatus,
      loginType: `${loginType}`,
      userNo: user.userNo,
      userBaseInfo: user,
    }
  },
)
post('/oauth2/setPassword', { phone: text, areaCode: text, password: text }, ({ phone, areaCode, password, user }) => {
  const login = find(areaCode, phone)
  if (login?.user !== user) return refuse('This is not your number')
  login.password = decrypt(password)
  user.userStatus = 'USER_STATUS_NEED_COMPLETE'
})
post(
  '/oauth2/reset/passwd',
  { code: text, areaCode: text, newPasswd: text, smsCode: text },
  ({ code, areaCode, newPasswd, smsCode }) => {
    checkCode(areaCode, code, smsCode)
    const login = find(areaCode, code) ?? refuse('There is no such account')
    login.password = decrypt(newPasswd)
    if (login.user.userStatus === 'USER_STATUS_NEED_PASSWORD') login.user.userStatus = 'USER_STATUS_NEED_COMPLETE'
  },
)
post('/oauth2/logout', {}, () => true)
export const phoneOf = (user: User) => logins.find((login) => login.user === user && login.areaCode)
const googleOf = (user: User) => logins.find((login) => login.user === user && !login.areaCode)
post(
  '/oauth2/replacement/phone',
  { passwd: text, phone: text, areaCode: text },
  ({ passwd, phone, areaCode, user }) => {
    if (!verified.delete(`${areaCode} ${phone}`)) refuse('Verify this number first')
    const taken = find(areaCode, phone)
    if (taken && taken.user !== user) refuse('This number belongs to another account')
    const number = { areaCode, name: phone, ...(passwd && { password: decrypt(passwd) }) }
    const before = phoneOf(user)
    if (before) Object.assign(before, number)
    else logins.push({ password: '', user, ...number })
  },
)

/** Returns the address of an uploaded picture. Refuses other websites, because they would see who loads the picture. */
export const urlOf = (path: string) =>
  path.startsWith(`${origin}/`) ? path : /^\w+:/.test(path) ? refuse('Upload it first') : `${origin}/uploads/${path}`

const PHONE = 5
post('/oauth2/binding/info', {}, ({ user }) => {
  const [phone, google] = [phoneOf(user), googleOf(user)]
  return [
    { bandingType: PHONE, accountId: phone?.name ?? '', isBanding: !!phone, attachCode: phone?.areaCode ?? '' },
    { bandingType: GOOGLE, accountId: google?.name ?? '', isBanding: !!google, attachCode: '' },
  ]
})
post('/api/user/logoff', {}, ({ user }) => {
  deletions.set(user.uid, now())
  return true
})

const profile = {
  nick: text,
  gender: int,
  avatar: opt(text),
  birth: opt(text),
  signature: opt(text),
  /** Only sent with the first profile: the country, and the code of the user who has invited the new one. */
  code: opt(text),
  inviteCode: opt(text),
}
/** Functions that are called when a new user has completed the first profile. */
export const signUpListeners: ((user: User, inviteCode: string) => void)[] = []
/** Functions that are called when a user has changed their profile. */
export const profileListeners: ((user: User) => void)[] = []
for (const path of ['/api/user/complete', '/api/user/modifyUser'])
  post(path, profile, ({ user, nick, gender, avatar, birth, signature, code, inviteCode }) => {
    if (user.userStatus !== 'USER_STATUS_NORMAL') {
      user.countryCode = code ?? user.countryCode
      for (const listener of signUpListeners) listener(user, inviteCode ?? '')
    }
    if (avatar) user.avatar = urlOf(avatar)
    if (birth) user.birth = Date.parse(birth)
    Object.assign(user, { nick, gender, userDesc: signature, userStatus: 'USER_STATUS_NORMAL' })
    for (const listener of profileListeners) listener(user)
    return user
  })
post('/api/user/modify/appLanguage', { appLanguage: text }, ({ appLanguage, user }) => {
  user.appLanguage = appLanguage
})
