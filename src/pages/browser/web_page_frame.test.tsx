// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { envProvider } from '#/config/env'
import { WebPage } from './web_page'
import { WebPageFrame } from './web_page_frame'

test.each([
  [true, 'cashier', ''],
  [false, 'cashier', 'Unable to open URL'],
  [false, 'wallet', ''],
])('with `hasWebCashiers` %s, the page "%s" shows the text "%s"', (hasWebCashiers, name, text) => {
  const env = envProvider()
  env.state = { ...env.state, hasWebCashiers }
  const page = new WebPage(`${env.state.webRootUrl}/h5/${name}/`)
  const view = document.createElement('div')
  const root = createRoot(view)
  flushSync(() => root.render(<WebPageFrame page={page} title="" isNamed />))
  expect(view.textContent).toBe(text)
  root.unmount()
})
