import { expect, test } from 'vitest'
import { open, peer } from '../kit/open'

test('people and rooms are found while the user types, and opened results stay in the history', async () => {
  peer.script('/api/search/userInfo keyword=B&', { delay: 1500 })
  const page = await open('/main', { uid: 1001 })
  const lateAnswer = page.waitForResponse((reply) => reply.url().includes('keyword=B&'))
  const search = page.getByRole('button', { name: 'Search', exact: true })
  const field = page.getByRole('textbox', { name: 'Search for room or user' })
  await search.tap()
  await field.fill('B')
  await expect.poll(() => peer.requests('/api/search/userInfo').length).toBe(1)
  await field.fill('Chloe')
  await page.getByText('ID: 71003').waitFor()
  await lateAnswer
  expect(await page.getByText('ID: 71002').count()).toBe(0)

  await page.getByText('ID: 71003').tap()
  await page.getByRole('heading', { name: 'Chloe' }).waitFor()
  await page.goBack()
  await field.fill('')
  await page.getByRole('button', { name: 'Chloe', exact: true }).tap()
  await page.getByText('ID: 71003').waitFor()

  await field.fill('90510')
  await page.getByRole('tab', { name: 'Room', exact: true, selected: true }).waitFor()
  await page.getByText('ID: 90510').tap()
  await expect.poll(() => peer.requests('/api/room/inRoom').length).toBe(1)
})

test('a page lists the rooms of friends, and the rooms that the user has visited', async () => {
  await peer.as(1001, 'POST /api/room/inRoom', { roomId: '503', roomPasswd: '' })
  const page = await open('/main', { uid: 1001 })
  await page.getByRole('button', { name: 'All', exact: true }).tap()
  await page.getByRole('button', { name: 'Karaoke İstanbul Friend Room' }).waitFor()
  await page.getByRole('tab', { name: 'Recent Footprints' }).tap()
  const visited = page.getByRole('tabpanel').last().getByRole('listitem')
  await visited.getByRole('button').tap()
  await expect.poll(() => peer.requests('/api/room/inRoom').map(({ body }) => JSON.parse(body).roomId)).toEqual(['503'])
})
