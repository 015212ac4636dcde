import { HasUserResponse } from '../../model/login/login'
import { MeModel } from '../../model/me/me_model'
import { completion, facade, get, none, post, required } from './endpoint'

export const UserApi = facade('UserApi', {
  getMyUserInfo: get('/api/user/mine', none, required(MeModel)),
  hasUser: get(
    '/api/user/hasUser',
    (areaCode: string, phone: string) => ({ phone, areaCode }),
    required(HasUserResponse),
  ),
  logout: post('/oauth2/logout', () => ({}), completion),
})
