import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../kit/drag'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

const RECOMMEND = '/api/home/room/recommend'
/** Its card in the newest list: friends' rooms stand above, and those of other countries beside it. */
const room = (page: Page, title: string) => page.getByRole('button', { name: title }).last()
const isGone = { state: 'detached' } as const

/** The home page of Ana, and what she taps there by its English name. */
async function openHome(language: 'en' | 'ar' = 'en') {
  const tr = textIn(language)
  const page = await open('', { uid: 1001, language })
  await page.locator('#start').waitFor({ state: 'detached' }) // a tap on it would scroll what lies beneath
  const tap = (name: string, role: 'button' | 'tab' = 'button') =>
    page
      .getByRole(role, { name: tr(name), exact: true })
      .last()
      .tap()
  return { page, tap }
}

test('a tap on a room leads into it', async () => {
  const { page } = await openHome()
  await room(page, 'Karaoke İstanbul').tap()
  await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
  expect(peer.requests('/api/room/inRoom')[0]!.body).toContain('"510"')
})

test("rooms don't wait long for those of friends", async () => {
  peer.script('/api/user/homepage/friends/play', { delay: 60_000 })
  const { page } = await openHome()
  await room(page, "Ana's room").waitFor()
})

test('the traffic is reported from the main page, where the server wants it', async () => {
  peer.script('/api/system/config/getConfigById traffic_statistics_config', { data: '{"enable":"1"}' })
  await openHome()
  await expect.poll(() => peer.requests('/api/user/upload/log/save').length).toBe(1)
})

test('nothing moves while banners and pictures come', async () => {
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
  // Letters may still find their final form.
  expect(await page.evaluate('moved')).toBeLessThan(0.005)
})

test('further rooms come while one scrolls, and new ones after a refresh', async () => {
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

test.each(['en', 'ar'] as const)('a country is a tab, and a cell among all of them (%s)', async (language) => {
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

test('a finger turns from country to country, and beyond the first to the parties', async () => {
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

test('rooms that can not be had are asked for again by a tap', async () => {
  peer.script(RECOMMEND, { code: 1000 })
  const { page, tap } = await openHome()
  await page.locator('img[src*=data_empty]').waitFor()
  await tap('refresh')
  await room(page, "Ana's room").waitFor()
})

test('the tabs of the main page: the map opens above them, the own page brings the profile up to date', async () => {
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

test('a banner leads where it says, each time', async () => {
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

test('while the application is being reviewed, games and friends hide behind the older home', async () => {
  peer.script('/api/client/init', { data: { isVersionAuditing: true, newBie: false, sendGiftByOneself: true } })
  const { page, tap } = await openHome()
  await page.getByRole('tab', { name: 'Share', exact: true }).waitFor()
  await tap('Home')
  await page.getByText('Chat', { exact: true }).first().waitFor()
  for (const hidden of ['BIG WIN', 'Treasure', 'Friends playing'])
    expect(await page.getByText(hidden, { exact: true }).count()).toBe(0)
  for (const hidden of ['Rank', 'Search']) expect(await page.getByRole('button', { name: hidden }).count()).toBe(0)
})
