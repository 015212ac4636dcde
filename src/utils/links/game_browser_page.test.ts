// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { GameBrowserPage } from './game_browser_page'

test('opening the running game again does nothing, and opening another one replaces it', () => {
  const runs = () => overlay.state.dialogs.map(({ id }) => id)
  GameBrowserPage.show('https://games.test/a')
  const first = runs()
  GameBrowserPage.show('https://games.test/a')
  expect(runs()).toEqual(first)
  GameBrowserPage.show('https://games.test/b')
  expect([runs().length, runs()[0] === first[0]]).toEqual([1, false])
  overlay.dismissAll()
  GameBrowserPage.show('https://games.test/b')
  expect(runs()).toHaveLength(1)
})
