// @vitest-environment jsdom
import { act } from 'react'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { allowTranslation } from './dom'

/** Replaces each text by an element, as a browser does when it translates a page. */
function translate(page: Element) {
  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  const all: Text[] = []
  while (texts.nextNode()) all.push(texts.currentNode as Text)
  for (const text of all) {
    const font = document.createElement('font')
    font.append(text.data.toUpperCase())
    text.replaceWith(font)
  }
}

test('React still updates a page that the browser has translated', async () => {
  allowTranslation()
  const page = document.createElement('main')
  const root = createRoot(page)
  const draw = (isBusy: boolean) =>
    act(async () =>
      root.render(
        <p>
          {isBusy && <img alt="" />}
          retry {!isBusy && 'now'} <b>{isBusy ? 'wait' : 'go'}</b>
        </p>,
      ),
    )
  await draw(false)
  translate(page)
  await draw(true)
  expect(page.querySelector('img')).toBeTruthy()
  translate(page)
  await draw(false)
  expect(page.querySelector('img')).toBeNull()
})
