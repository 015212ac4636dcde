import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../kit/drag'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

const RECOMMEND = '/api/home/room/recommend'
/**
 * Returns the last card with this title. A room can also show earlier on the page, among the rooms of friends or of
 * another country.
 */
const room = (page: Page, title: string) => page.getByRole('button', { name: title }).last()
const isGone = { state: 'detached' } as const

/** Opens Ana's home page. `tap` takes the English name of a button or tab, in any language. */
async function openHome(language: 'en' | 'ar' = 'en') {
  const tr = textIn(language)
  const page = await open('', { uid: 1001, language })
  await page.locator('#start').waitFor({ state: 'detached' }) // until then, a tap would scroll the page below
  const tap = (name: string, role: 'button' | 'tab' = 'button') =>
    page
      .getByRole(role, { name: tr(name), exact: true })
      .last()
      .tap()
  return { page, tap }
}

test('a tap on a room enters it', async () => {
  const { page } = await openHome()
  await room(page, 'Karaoke İstanbul').tap()
  await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
  expect(peer.requests('/api/room/inRoom')[0]!.body).toContain('"510"')
})

test('the list of rooms shows even if the rooms of friends take long to load', async () => {
  peer.script('/api/user/homepage/friends/play', { delay: 60_000 })
  const { page } = await openHome()
  await room(page, "Ana's room").waitFor()
})

test('the main page reports network traffic if the server has enabled it', async () => {
  peer.script('/api/system/config/getConfigById traffic_statistics_config', { data: '{"enable":"1"}' })
  await openHome()
  await expect.poll(() => peer.requests('/api/user/upload/log/save').length).toBe(1)
})

test('the layout doesn’t shift while banners and pictures load', async () => {
  peer.script('/api/user/homepage/friends/play', { data: [] })
  peer.script('/api/resource/banner "position":1', { delay: 1000 })
  const page = await open('', {
    uid: 1001,
    before: async (page) => {
      await page.route('**/demo/**', async (route) => {
        await new Promise((resolve) => setTimeout(resolve, 500))
        await route.continue()
      })
      await page.addInitScript(() => {
        Object.assign(window, { moved: 0 })
        new PerformanceObserver((list) => {
          for (const entry of list.getEntries()) (window as any).moved += (entry as any).value
        }).observe({ type: 'layout-shift', buffered: true })
      })
    },
  })
  await room(page, "Ana's room").waitFor()
  await expect.poll(() => page.locator('img[src*="/demo/"][data-loaded]').count()).toBeGreaterThan(8)
  // The tolerance is for fonts, which may load after the texts are drawn.
  expect(await page.evaluate('moved')).toBeLessThan(0.005)
})

test('more rooms load while the user scrolls, and a refresh shows new ones', async () => {
  const { page } = await openHome()
  await room(page, 'Karaoke İstanbul').waitFor()
  await page.mouse.move(180, 500)
  const scrolled = async () => {
    await page.mouse.wheel(0, 2000)
    return room(page, 'Game night').count()
  }
  await expect.poll(scrolled).toBe(1)
  expect(peer.requests(RECOMMEND).filter(({ query }) => query === 'page=2')).toHaveLength(1)

  const refresh = () => page.getByRole('button', { name: 'Refresh' }).press('Enter')
  const [hottest] = await peer.as<object[]>(1001, `GET ${RECOMMEND}`, { page: 1 })
  peer.script(RECOMMEND, { data: [{ ...hottest, title: 'Brand new' }] })
  await refresh()
  await room(page, 'Brand new').waitFor()
  await room(page, 'Game night').waitFor(isGone)

  peer.script(RECOMMEND, { code: 1000 })
  const asked = peer.requests(RECOMMEND).length
  await refresh()
  await expect.poll(() => peer.requests(RECOMMEND).length).toBeGreaterThan(asked)
  await room(page, 'Brand new').waitFor()
})

test.each(['en', 'ar'] as const)('a country can be chosen by its tab or in the list (%s)', async (language) => {
  const { page, tap } = await openHome(language)
  const [egypt, turkey] = language === 'en' ? ['Egypt', 'Türkiye'] : ['مصر', 'تركيا']
  await page.getByRole('tab', { name: egypt }).tap()
  await room(page, 'ليالي القاهرة').waitFor()
  await tap('Countries')
  await page.getByRole('button', { name: egypt, pressed: true }).waitFor()
  await page.getByRole('button', { name: turkey }).tap()
  await room(page, 'Kedi kahvesi').waitFor()
  await page.getByRole('tab', { name: turkey, selected: true }).waitFor()
  expect(peer.requests(RECOMMEND).flatMap(({ query }) => /country=(\w+)/.exec(query)?.[1] ?? [])).toEqual(['EG', 'TR'])
})

test('swipes change the country, and a swipe before the first one opens the parties', async () => {
  const { page } = await openHome()
  await room(page, "Ana's room").waitFor()
  await page.locator('#start').waitFor({ state: 'detached' })
  const rests = () =>
    page.locator('.snap-x').evaluateAll((pagers) => pagers.every((pager) => !(pager.scrollLeft % pager.clientWidth)))
  for (const [way, tab] of [
    [-250, 'Saudi Arabia'],
    [250, 'Hot'],
    [250, 'Party'],
    [250, 'Party'],
  ] as const) {
    const letGo = await drag(page, [way < 0 ? 320 : 50, 640], [way, 0])
    await letGo()
    await page.getByRole('tab', { name: tab, selected: true }).waitFor()
    await expect.poll(rests).toBe(true)
  }
  expect(await page.getByText('Press again to exit').count()).toBe(0)
})

test('rooms that failed to load are loaded again by a tap', async () => {
  peer.script(RECOMMEND, { code: 1000 })
  const { page, tap } = await openHome()
  await page.locator('img[src*=data_empty]').waitFor()
  await tap('refresh')
  await room(page, "Ana's room").waitFor()
})

test('the map opens above the tabs of the main page, and the tab "Me" reloads the profile', async () => {
  const { page, tap } = await openHome()
  await room(page, "Ana's room").waitFor()
  const profiles = peer.requests('/api/user/mine').length
  await tap('Me')
  await page.getByRole('button', { name: 'Me', exact: true }).and(page.locator('[aria-current=page]')).waitFor()
  await expect.poll(() => peer.requests('/api/user/mine').length).toBe(profiles + 1)
  await tap('Map')
  const camera = page.getByRole('button', { name: 'Camera', exact: true })
  await camera.waitFor()
  await page.keyboard.press('Escape')
  await camera.waitFor(isGone)
  await page.getByRole('button', { name: 'Me', exact: true }).and(page.locator('[aria-current=page]')).waitFor()
})

test('a banner opens its link at each tap', async () => {
  const banner = { id: 1, name: 'News', pic: `${peer.origin}/demo/banners/stars.webp`, routeType: 1 }
  const list = [{ ...banner, routeUrl: 'vomo:///main?tab=3' }]
  peer.script('/api/resource/banner "position":1', { data: { total: 1, list } })
  const { page, tap } = await openHome()
  for (let i = 0; i < 2; i++) {
    await tap('News')
    await page.getByRole('button', { name: 'Message' }).and(page.locator('[aria-current=page]')).waitFor()
    await tap('Party')
  }
})

test('while an app store reviews the application, the older home page hides games and friends', async () => {
  peer.script('/api/client/init', { data: { isVersionAuditing: true, newBie: false, sendGiftByOneself: true } })
  const { page, tap } = await openHome()
  await page.getByRole('tab', { name: 'Share', exact: true }).waitFor()
  await tap('Home')
  await page.getByText('Chat', { exact: true }).first().waitFor()
  for (const hidden of ['BIG WIN', 'Treasure', 'Friends playing'])
    expect(await page.getByText(hidden, { exact: true }).count()).toBe(0)
  for (const hidden of ['Rank', 'Search']) expect(await page.getByRole('button', { name: hidden }).count()).toBe(0)
})

test('while an app store reviews the application, the older home page is also shown if a link starts it', async () => {
  peer.script('/api/client/init', { data: { isVersionAuditing: true }, delay: 1000 })
  const page = await open('/main', { uid: 1001 })
  await page.getByRole('tab', { name: 'Share', exact: true }).waitFor()
  expect(await page.getByText('Friends playing').count()).toBe(0)
})
