import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

test('a session that was ended by the server is reported once, and leads to the sign-in page', async () => {
  for (const path of ['/api/client/init', '/api/user/mine', '/oauth2/logout'])
    peer.script(path, { code: 8013, message: 'Signed in elsewhere' }, 9)
  const page = await open('', { uid: 1001 })
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
})

test('a user who confirms that the session has ended is signed out', async () => {
  const page = await open('/main', { uid: 1001 })
  await page.getByText("Ana's room", { exact: true }).waitFor()
  peer.script('/api/home/room/recommend', { code: 8013, message: 'Signed in elsewhere' })
  await page.getByRole('button', { name: 'refresh' }).first().press('Enter')
  await page.getByRole('button', { name: 'Confirm' }).tap()
  await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
  expect(await page.evaluate(() => localStorage.getItem('vomo.protected.last_login_token'))).toBeNull()
})

test('a banned user is signed out, and can contact the customer service', async () => {
  const page = await open('/main', { uid: 1001 })
  await expect.poll(() => peer.listeners('global:1001')).toEqual([1001])
  peer.push('global:1001', 'UserBlackListEvent', {
    isBlack: true,
    blackSTime: 1_790_000_000,
    blackETime: 1_790_600_000,
    blackType: 1,
    blackRemark: 'Spam',
  })
  await page.getByRole('button', { name: 'Customer service' }).tap()
  await page.getByText('Ban reason: Spam').waitFor({ state: 'detached' })
  expect(peer.requests().at(-1)?.body).toContain('customer_service_url')
  await page.getByRole('button', { name: 'Sign in with Google' }).waitFor()
})

test('the application runs only in the latest window, and the user stays signed in and in the room', async () => {
  const first = await enterRoom(1001)
  const second = await first.context().newPage()
  const rests = (page: Page) => page.getByText('Vomo is open in another window').waitFor()
  await second.goto(peer.origin)
  await rests(first)
  await first.getByRole('button', { name: 'Continue here' }).tap()
  await rests(second)
  await second.reload()
  await rests(first)
  const lookAtFirst = () => first.evaluate(() => void dispatchEvent(new Event('focus')))
  await lookAtFirst()
  await second.getByText("Ana's room", { exact: true }).tap()
  await expect.poll(() => peer.listeners('room:500')).toEqual([1001])
  expect(await peer.as(1001, 'GET /api/room/exist_in_room', { roomId: '500' })).toBe(true)
  expect(peer.requests('/oauth2/logout')).toEqual([])
  await second.close()
  await lookAtFirst()
  await first.getByText("Ana's room", { exact: true }).waitFor()
})
