import { expect, test, vi } from 'vitest'
import { VomoImageUtils } from './vomo_image_utils'

vi.mock('#/config/env_prod', () => ({
  envProd: { webRootUrl: 'https://vomo.test', pictureHosts: ['', 'bucket.test'] },
}))

const own = 'https://oss.vomo.test/a.webp'
const picture = (width: number) => `x-oss-process=image%2Fresize%2Cw_${width}%2Cm_lfit`
const video = 'x-oss-process=video%2Fsnapshot%2Ct_1000%2Cf_jpg%2Car_auto%2Cw_100'

test.each([
  [own, 300.7, `${own}?${picture(300)}`],
  [`${own}?v=1&x-oss-process=old`, 9, `${own}?v=1&${picture(9)}`],
  ['https://bucket.test/a.webp', 9, `https://bucket.test/a.webp?${picture(9)}`],
  [`${own}?${video}`, 9, `${own}?${video}`],
  [own, 0, own],
  ['https://elsewhere.test/a.webp', 100, 'https://elsewhere.test/a.webp'],
  ['https://evilvomo.test/a.webp', 100, 'https://evilvomo.test/a.webp'],
  ['https://', 100, 'https://'],
  ['assets/images/a.webp', 100, 'assets/images/a.webp'],
])('ossImageProcess(%s, %d)', (address, width, result) => {
  expect(VomoImageUtils.ossImageProcess(address, width)).toBe(result)
})

test.each([own, 'https://bucket.test/a.webp', 'https://elsewhere.test/a.webp', 'javascript:a', 'data:,a', 'a.webp'])(
  'a user’s picture at %s is shown only if it is in our storage',
  (address) => expect(VomoImageUtils.ofUser(address)).toBe(/vomo|bucket/.test(address) ? address : ''),
)

test.each([own, 'blob:https://localhost/1', 'https://1.rich.my-imcloud.com/a', 'https://imrich.qcloud.com/a'])(
  'a picture in a message is shown if it is at %s',
  (address) => expect(VomoImageUtils.ofMessage(address)).toBe(address),
)
test.each([
  'https://elsewhere.test/a.webp',
  'https://evilrich.my-imcloud.com/a',
  'https://rich.my-imcloud.com.evil.test/a',
  'https://anybody-1250000000.cos.eu-frankfurt.myqcloud.com/a',
  'https://cos.ap-shanghai.myqcloud.com/anybody-1250000000/a',
  'data:image/svg+xml,<svg/>',
  undefined,
])('a picture in a message isn’t shown if it is at %s', (address) =>
  expect(VomoImageUtils.ofMessage(address)).toBeUndefined(),
)

test('getImageUrl uses the first address, and takes a still picture from a video on any host', () => {
  expect(VomoImageUtils.getImageUrl(`${own},b.webp`, 100)).toBe(`${own}?${picture(100)}`)
  expect(VomoImageUtils.getImageUrl('https://elsewhere.test/a.MP4,b', 100)).toBe(
    `https://elsewhere.test/a.MP4?${video}`,
  )
})
