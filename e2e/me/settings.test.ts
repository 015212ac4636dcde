import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'
import { writePng } from '../kit/write_png'

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().tap()

test('a new language shows everywhere at once and after a restart, and the user stays in the room', async () => {
  const page = await enterRoom(1001)
  for (const name of ['Leave the room', 'Keep', 'Me', 'Settings']) await tap(page, name)
  await tap(page, 'Language English')
  await page.getByRole('radio', { name: 'العربية' }).tap()
  await page.getByRole('heading', { name: 'اللغة' }).waitFor()
  expect(await page.getAttribute('html', 'dir')).toBe('rtl')
  expect(peer.requests('/api/room/outRoom')).toEqual([])
  expect(peer.listeners('room:500')).toEqual([1001])
  await tap(page, 'رجوع')
  await page.getByRole('heading', { name: 'الإعدادات' }).waitFor()
  expect(peer.requests('/api/user/modify/appLanguage').map(({ body }) => JSON.parse(body))).toEqual([
    { appLanguage: 'ar' },
  ])
  await page.goto(`${peer.origin}/?#/main/faq`)
  await expect.poll(() => page.getAttribute('html', 'dir')).toBe('rtl')
})

test('signing out deletes everything stored about the user, except for their messages', async () => {
  const page = await enterRoom(1001)
  for (const name of ['Leave the room', 'Keep', 'Me', 'Settings', 'Log Out', 'Confirm']) await tap(page, name)
  await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
  const kept = await page.evaluate(() => Object.keys(localStorage).sort())
  // The keys `last_sign_up_show…` are stored once a day, unless the user is in a room by then.
  expect(kept.filter((name) => !name.startsWith('vomo.last_sign_up_show'))).toEqual([
    'vomo.appsflyerUID',
    'vomo.current_device_language',
    'vomo.device_id',
    'vomo.is_first_enter_room',
    'vomo.traffic_stats_last_report_at',
  ])
})

test('a report keeps its text and pictures until it has been sent', async () => {
  const page = await open('/main/report?target-id=1002&report-type=2', { uid: 1001 })
  const submit = () => tap(page, 'Submit')
  await page.getByRole('textbox').fill('Too loud')
  await submit()
  await page.getByText('Please select a report type').waitFor()
  await page.getByRole('radio', { name: 'Politics' }).tap()
  const chooser = page.waitForEvent('filechooser')
  await tap(page, 'Album')
  const photos = [100, 5000].map((side) => ({
    name: `${side}`,
    mimeType: 'image/png',
    buffer: writePng(side, side),
  }))
  await (await chooser).setFiles(photos)
  await page.getByText('(2/4)').waitFor()
  for (const { name } of photos) {
    const opacity = (preview: HTMLCanvasElement) => preview.getContext('2d')!.getImageData(0, 0, 1, 1).data[3]
    await expect.poll(() => page.getByRole('img', { name, exact: true }).evaluate(opacity)).toBe(255)
  }

  peer.script('/api/report', { code: 1000, message: 'Not now' })
  await submit()
  await page.getByText('Report Failed').waitFor()
  expect(await page.getByRole('textbox').inputValue()).toBe('Too loud')
  await submit()
  await page.getByRole('heading', { name: 'Report' }).waitFor({ state: 'detached' })
  const { photosList, ...report } = JSON.parse(peer.requests('/api/report').at(-1)!.body)
  expect(report).toEqual({ reportType: 2, reportId: 1002, categoriesList: [3], description: 'Too loud' })
  expect(photosList).toHaveLength(2)
})
