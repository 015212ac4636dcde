import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import type { OpenOptions } from './app'
import { open, peer } from './open'

export const ANAS_ROOM = "Ana's room"

/** Opens the home page, and taps a room there. */
export async function chooseRoom(uid: number, name = ANAS_ROOM, language: OpenOptions['language'] = 'en') {
  const page = await open('/main', { uid, language })
  await page.getByText(name, { exact: true }).first().tap()
  return page
}

/** Lets a user enter Ana's room and take a seat, without a window. */
export async function sit(uid: number, position: number): Promise<void> {
  await peer.as(uid, 'POST /api/room/inRoom', { roomId: '500', roomPasswd: '' })
  await peer.as(uid, 'POST /api/room/mic/up', { roomId: '500', position })
}

/** Opens a window in Ana's room (500), and waits until it receives events. */
export async function enterRoom(uid: number, language: OpenOptions['language'] = 'en') {
  const page = await chooseRoom(uid, ANAS_ROOM, language)
  await page.getByRole('heading', { name: ANAS_ROOM, exact: true }).waitFor()
  await expect.poll(() => peer.listeners('room:500')).toContain(uid)
  return page
}

/**
 * Opens a window in Ana's room for each user, one after the other. All at once would exceed the time limits of tests.
 */
export async function enterAll<const Uids extends readonly number[]>(...uids: Uids) {
  const pages: Page[] = []
  for (const uid of uids) pages.push(await enterRoom(uid))
  return pages as { [Place in keyof Uids]: Page }
}
