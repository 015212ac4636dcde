import { BaseUserInfo } from '#/model/me/base_user_info'
import { MeModel } from '#/model/me/me_model'
import { data, get, noParameters, noResult, post, required } from '#/services/api/endpoint'

export interface Profile {
  nick: string
  gender: number
  /** Address of the uploaded picture. */
  avatar: string | null
  signature: string | null
  /** Date of birth, like "2000-01-31". */
  birth: string | null
}
export interface NewProfile extends Pick<Profile, 'nick' | 'gender'> {
  avatar: string
  birth: string
  uid: number
  code: string
  inviteCode: string
}

/** Endpoints for the account of the signed-in user. Only `getUser` is for the profile of any user. */
export const account = {
  getMyUserInfo: get('/api/user/mine', noParameters, required(MeModel)),
  getUser: post('/api/user/get', (uid: number) => ({ uid }), required(MeModel), 'repeatable'),
  postCompleteUser: post(
    '/api/user/complete',
    ({ nick, avatar, gender, birth, uid, code, inviteCode }: NewProfile) => ({
      nick,
      avatar,
      gender,
      birth,
      uid,
      code,
      inviteCode,
    }),
    data(BaseUserInfo),
    'repeatedByCaller',
  ),
  modifyUser: post('/api/user/modifyUser', (profile: Profile) => profile, data(BaseUserInfo), 'repeatable'),
  logout: post('/oauth2/logout', () => ({}), noResult),
  /** Requests the permanent deletion of the account. The server reviews that within 7 working days. */
  logoff: post('/api/user/logoff', noParameters, noResult),
}
