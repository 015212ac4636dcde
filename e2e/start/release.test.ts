import type { Page } from 'playwright-core'
import { expect, test, vi } from 'vitest'
import { beAndroid } from '../kit/android_phone'
import { enterRoom } from '../kit/enter_room'
import { open, peer } from '../kit/open'

/** The code of a page that isn't loaded in advance. */
const SEARCH = '**/code/vomo_search_page-*'

/** Removes a file from the server. If `isReplaced`, the start page belongs to a new release from then on. */
async function lose(page: Page, file: string, isReplaced = true) {
  await page.route(file, (route) => route.fulfill({ status: 404 }))
  if (!isReplaced) return
  const start = await (await fetch(peer.origin)).text()
  const body = start.replace(/start-[\w-]+\.js/, 'start-new.js')
  await page.route(`${peer.origin}/`, (route) =>
    route.request().isNavigationRequest() ? route.continue() : route.fulfill({ body }),
  )
}

test('a window whose release was replaced reloads itself on the home page, and only once', async () => {
  const page = await open('/main', { uid: 1001, before: (page) => lose(page, SEARCH) })
  const reload = vi.fn()
  page.on('load', reload)
  await page.getByRole('button', { name: 'Search' }).tap()
  await expect.poll(() => reload.mock.calls.length).toBe(1)
  await page.getByRole('button', { name: 'Search' }).tap()
  await page.getByRole('button', { name: 'Reload for the new version' }).waitFor()
  expect(reload).toHaveBeenCalledOnce()
})

test('in a room, the window offers to reload, also above an open dialog', async () => {
  const page = await enterRoom(1002)
  await page.getByRole('button', { name: 'Gifts', exact: true }).last().tap()
  await page.getByRole('dialog', { name: 'Gifts' }).waitFor()
  await lose(page, SEARCH)
  await page.evaluate("dispatchEvent(new Event('vite:preloadError'))")
  const reload = page.getByRole('button', { name: 'Reload for the new version' })
  await reload.waitFor()
  await Promise.all([page.waitForEvent('load'), reload.tap()])
  await page.getByText("Ana's room", { exact: true }).first().waitFor()
})

/** Opens the search. Its file is missing at first, and available again after the first retry. */
async function openSearch(page: Page) {
  const lost = page.waitForResponse(SEARCH)
  await page.getByRole('button', { name: 'Search' }).tap()
  await lost
  await page.waitForResponse(SEARCH)
  await page.unroute(SEARCH)
  await page.getByPlaceholder('Search for room or user').waitFor()
}

test('a window doesn’t reload if a file of the current release is missing, and a button without code says so', async () => {
  const page = await open('/main', { uid: 1001, before: (page) => lose(page, SEARCH, false) })
  await openSearch(page)
  await page.getByRole('button', { name: 'Back' }).tap()
  await lose(page, '**/code/home-*', false)
  await page.getByRole('button', { name: 'Countries' }).tap()
  await page.getByText('Network abnormality, please try again later').waitFor()
})

test('the Android package never reloads itself', async () => {
  const form = '/login/enter-password?area-code=966&phone=5550001&enter-password-type=login&country-code=SA'
  const page = await open(form, { before: beAndroid })
  await lose(page, SEARCH)
  const reload = vi.fn()
  page.on('load', reload)
  await page.getByRole('textbox').fill('123456')
  await page.keyboard.press('Enter')
  await openSearch(page)
  expect(reload).not.toHaveBeenCalled()
})

test('in a browser, a required update reloads an outdated window, and otherwise opens the store if there is one', async () => {
  const data = { needUpdate: true, updateType: 0 }
  peer.script('/api/app/version/get', { data })
  peer.script('/api/app/version/get', { data: { ...data, skipUrl: `${peer.origin}/policy.html` } }, 2)
  const page = await open('/main', { uid: 1001 })
  const update = page.getByRole('button', { name: 'Update', exact: true })
  const reload = () => Promise.all([page.waitForEvent('load'), update.tap()])
  await reload()
  const [store] = await Promise.all([page.waitForEvent('popup'), update.tap()])
  await store.close()
  await lose(page, SEARCH)
  await reload()
})
