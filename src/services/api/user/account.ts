import { HasUserResponse } from '#/model/login/login'
import { type MeAlbumModel, MePhotoModel } from '#/model/me/album'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { MeModel, UserAccountModel, UserPageHomeInfoModel } from '#/model/me/me_model'
import { anyJson, bool } from '#/model/record'
import { completion, data, dataOr, get, lenientList, none, post, required, success } from '#/services/api/endpoint'

export interface Profile {
  nick: string
  gender: number
  /** Where the uploaded picture is stored. */
  avatar: string | null
  signature: string | null
  /** As "2000-01-31". */
  birth: string | null
}
export interface NewProfile extends Pick<Profile, 'nick' | 'gender'> {
  avatar: string
  birth: string
  uid: number
  code: string
  inviteCode: string
}
export interface Report {
  reportType: number
  reportId: number
  photosList: readonly string[]
  categoriesList: readonly number[]
  description: string
}
type Photo = Pick<MeAlbumModel, 'sort' | 'id' | 'photoUrl'>
const photos = (list: readonly Photo[]) => ({
  privatePhotoList: list.map(({ sort, id, photoUrl }) => ({ sort, id, photoUrl })),
})

/** The user's own account, profiles and albums. */
export const account = {
  getMyUserInfo: get('/api/user/mine', none, required(MeModel)),
  getUser: post('/api/user/get', (uid: number) => ({ uid }), required(MeModel), 'repeatable'),
  getUserPageHome: get('/api/user/homepage/get', (targetUid: number) => ({ targetUid }), data(UserPageHomeInfoModel)),
  hasUser: get(
    '/api/user/hasUser',
    (areaCode: string, phone: string) => ({ phone, areaCode }),
    required(HasUserResponse),
  ),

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
  ),
  modifyUser: post('/api/user/modifyUser', (profile: Profile) => profile, data(BaseUserInfo), 'repeatable'),

  /** The user's own album. */
  getUserPhotoList: get('/api/user/privatePhoto/listPrivatePhoto', () => ({ targetUid: 0 }), required(MePhotoModel)),
  addPrivatePhoto: post('/api/user/privatePhoto/addPrivatePhoto', photos, required(anyJson)),
  editOrDeletePrivatePhoto: post('/api/user/privatePhoto/editOrDeletePrivatePhoto', photos, required(anyJson)),

  /** The ways in which the user can sign in. */
  getAccount: post('/oauth2/binding/info', () => ({}), data(lenientList(UserAccountModel)), 'repeatable'),
  logout: post('/oauth2/logout', () => ({}), completion),
  /** Gives up the account for good. */
  logoff: post('/api/user/logoff', none, completion),

  inviteCodeRebind: get('/api/invite/rebind', (inviteCode: string) => ({ inviteCode }), dataOr(bool, false), 'once'),
  report: post('/api/report', (report: Report) => report, success),
}
