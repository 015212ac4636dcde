import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../kit/drag'
import { enterRoom, sit } from '../kit/enter_room'
import { open, peer } from '../kit/open'
import { textIn } from '../kit/texts'

/** Waits until all page transitions have ended. */
const atRest = (page: Page) =>
  page.evaluate(async () => {
    for (const page of document.querySelectorAll('main'))
      await Promise.allSettled(page.getAnimations().map(({ finished }) => finished))
  })

const faceOf = (name: string) => `${peer.origin}/demo/faces/${name}.webp`
const giveAlbum = (uid: number, ...names: string[]) =>
  peer.as(uid, 'POST /api/user/privatePhoto/addPrivatePhoto', {
    privatePhotoList: names.map((name, sort) => ({ sort, id: 0, photoUrl: faceOf(name) })),
  })

test('the profile of a follower shows their photos and room, and has buttons to follow and block them', async () => {
  await giveAlbum(1003, 'ana', 'ben')
  await sit(1003, 2)
  const page = await open('/main/me-follow?is-following=false', { uid: 1005 })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  peer.script('/api/user/homepage/get', { code: 1000, message: 'Later' })
  await page.getByRole('button', { name: /^Chloe/ }).tap()
  await page.getByRole('main').last().getByText('Later').waitFor()
  await button('Refresh').tap()
  await page.getByRole('heading', { name: 'Chloe' }).waitFor()
  await button('hey, wanna party with me? GO').waitFor()
  await button('Follow').last().tap()
  await button('Followed').waitFor()
  await button('Followers 4').waitFor()

  await button('Photo').first().tap()
  await button('Close').waitFor()
  await atRest(page)
  const letGo = await drag(page, [180, 400], [10, 250])
  await letGo()
  await button('Close').waitFor({ state: 'detached' })
  for (const [choice, told] of [
    ['Block', 'Blocked'],
    ['Unblock', textIn('en')('canceled')],
  ] as const) {
    await button('More').click()
    await button(choice).tap()
    await page.getByText(told, { exact: true }).waitFor()
  }
  await button('Back').last().tap()
  await expect.poll(() => button('Follow').count()).toBe(0)
})

test('a change of the profile shows everywhere at once, but not if it is refused', async () => {
  await giveAlbum(1001, 'ben', 'chloe', 'dina')
  const guest = await enterRoom(1002)
  await sit(1001, 3)
  await guest.getByText('Ana', { exact: true }).first().waitFor()
  const page = await open('/main/me-edit', { uid: 1001 })
  const button = (name: string) => page.getByRole('button', { name, exact: true })

  peer.script('/api/user/modifyUser', { code: 1000, message: 'Later' })
  await page.getByRole('button', { name: 'Nickname' }).tap()
  await page.getByRole('textbox').fill('Anna the Great')
  await page.getByRole('textbox').press('Enter')
  await page.getByText('Later').waitFor()
  expect(await page.getByRole('textbox').inputValue()).toBe('Anna the Great')
  await page.getByRole('textbox').press('Enter')
  await page.getByText('Anna the Great').waitFor()
  await guest.getByText('Anna the Great').first().waitFor()

  const before = await page.getByRole('button', { name: 'Profile Photo' }).locator('img').first().getAttribute('src')
  peer.script('/api/resource/header-upload-param', { code: 500 })
  await page.getByRole('button', { name: 'Profile Photo' }).tap()
  const chooser = page.waitForEvent('filechooser')
  await button('Album').tap()
  await (await chooser).setFiles('public/assets/images/appicon.webp')
  await button('Confirm').tap()
  await page.getByText('Image upload failed, please try again').waitFor()
  expect(await page.getByRole('button', { name: 'Profile Photo' }).locator('img').first().getAttribute('src')).toBe(
    before,
  )

  await page.getByText('Album (3/9)').tap()
  await button('Delete').first().waitFor()
  await atRest(page)
  const corner = (await button('Delete').first().boundingBox())!
  const letGo = await drag(page, [corner.x - 10, corner.y + 50], [190, 5])
  await letGo()
  await button('Done').click() // a tap would only stop the scrolling
  await page.getByRole('heading', { name: 'Edit Profile' }).waitFor()
  const { privatePhotoVOS } = await peer.as<{ privatePhotoVOS: { photoUrl: string }[] }>(
    1001,
    'GET /api/user/privatePhoto/listPrivatePhoto',
  )
  expect(privatePhotoVOS.map(({ photoUrl }) => photoUrl)).toEqual(['chloe', 'dina', 'ben'].map(faceOf))
})
