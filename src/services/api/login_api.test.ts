// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { LoginType } from '#/model/login/login'
import { device } from '#/platform/device'
import { CryptUtil } from '#/utils/crypt_util'
import { SpUtil } from '#/utils/sp_util'
import { peer } from '../../testing/test_peer'
import { LoginApi } from './login_api'

test.each([
  ['', 'not json', { countryCode: 'EG', appsflyerUID: 'af-1' }],
  ['TR', '{"media":"ad"}', { countryCode: 'TR', appsflyerCallBackParams: '{"media":"ad","appsflyerUID":"af-1"}' }],
])('a sign-in sends the country "%s" and the install link %s', async (countryCode, link, sent) => {
  vi.spyOn(device, 'simCountryCode').mockResolvedValue('EG')
  await SpUtil.setString('appsflyerUID', 'af-1')
  await SpUtil.setString('deep_link_content', link)
  const passwd = await CryptUtil.encrypt('123456')
  await LoginApi.login({ code: '5550001', areaCode: '966', countryCode, loginType: LoginType.password, passwd })
  const body = JSON.parse(peer.requests('/oauth2/login')[0]!.body)
  expect(body).toMatchObject({ ...sent, code: '5550001', loginType: 5, smsCode: '', app: 'Vomo', fbLimited: false })
  expect('appsflyerCallBackParams' in body).toBe('appsflyerCallBackParams' in sent)
})
