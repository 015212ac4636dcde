import { HasUserResponse } from '#/model/login/login'
import { type MeAlbumModel, MePhotoModel } from '#/model/me/album'
import { UserAccountModel, UserPageHomeInfoModel } from '#/model/me/me_model'
import { anyJson, bool } from '#/model/record'
import { data, dataOr, get, lenientList, post, required, success } from '#/services/api/endpoint'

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

/** Endpoints for profiles, photo albums, ways to sign in, and reports of users. */
export const profiles = {
  getUserPageHome: get('/api/user/homepage/get', (targetUid: number) => ({ targetUid }), data(UserPageHomeInfoModel)),
  hasUser: get(
    '/api/user/hasUser',
    (areaCode: string, phone: string) => ({ phone, areaCode }),
    required(HasUserResponse),
  ),

  /** Returns the photo album of the signed-in user. */
  getUserPhotoList: get('/api/user/privatePhoto/listPrivatePhoto', () => ({ targetUid: 0 }), required(MePhotoModel)),
  addPrivatePhoto: post('/api/user/privatePhoto/addPrivatePhoto', photos, required(anyJson)),
  editOrDeletePrivatePhoto: post('/api/user/privatePhoto/editOrDeletePrivatePhoto', photos, required(anyJson)),

  /** Returns the ways to sign in, like a phone number. `isBanding` is true for those that the user has set up. */
  getAccount: post('/oauth2/binding/info', () => ({}), data(lenientList(UserAccountModel)), 'repeatable'),
  inviteCodeRebind: get('/api/invite/rebind', (inviteCode: string) => ({ inviteCode }), dataOr(bool, false), 'once'),
  report: post('/api/report', (report: Report) => report, success),
}
