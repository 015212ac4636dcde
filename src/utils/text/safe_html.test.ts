// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { showHtml } from './safe_html'

const box = document.createElement('div')

test('the plain text is shown until the sanitizer has loaded', async () => {
  showHtml(box, '<p>Hello <b>Ann</b></p>')
  expect(box.innerHTML).toBe('Hello Ann')
  await vi.waitFor(() => expect(box.innerHTML).toBe('<p>Hello <b>Ann</b></p>'))
})

test.each([
  ['colours', '<font color="red">a</font><span style="color: blue">b</span>'],
  ['a link to a page of the application', '<a href="vomo:///main/level">a</a>'],
  ['a link to a secure web page', '<a href="https://vomo.test/">a</a>'],
])('allowed HTML is kept: %s', (_, html) => {
  showHtml(box, html)
  expect(box.innerHTML).toBe(html)
})

test.each<readonly [string, string, string]>([
  ['a script', 'a<script>alert(1)</script>', 'a'],
  ['an event handler', '<p onclick="alert(1)">a</p>', '<p>a</p>'],
  ['a picture', 'a<img src="https://spy.test/a.png" onerror="alert(1)">', 'a'],
  ['an SVG drawing', 'a<svg onload="alert(1)"><a xlink:href="javascript:alert(1)">b</a></svg>', 'a'],
  [
    'a picture in several sizes',
    '<picture><source srcset="https://spy.test"></picture><img srcset="https://spy.test 2x">a',
    'a',
  ],
  ['a film', 'a<video poster="https://spy.test"></video><audio src="https://spy.test" autoplay></audio>', 'a'],
  ['an embedded file', 'a<object data="https://spy.test"></object><embed src="https://spy.test">', 'a'],
  ['a background picture', '<table background="https://spy.test"><tr><td>a</td></tr></table>', 'a'],
  ['an embedded page', 'a<iframe src="https://spy.test"></iframe>', 'a'],
  ['a form', '<form action="https://spy.test"><input name="password">a</form>', 'a'],
  ['a style sheet', 'a<style>* { display: none }</style><link rel="stylesheet" href="https://spy.test">', 'a'],
  [
    'a new base address',
    'a<base href="https://spy.test"><meta http-equiv="refresh" content="0;url=https://spy.test">',
    'a',
  ],
  [
    'a style that covers the page',
    '<p style="position: fixed; inset: 0; background: url(https://spy.test)">a</p>',
    '<p>a</p>',
  ],
  [
    'a style that loads a file',
    '<p style="--a: url(https://spy.test); list-style: var(--a); cursor: url(https://spy.test), auto">a</p>',
    '<p>a</p>',
  ],
  ['other styles after a colour', '<p style="color: red; position: fixed">a</p>', '<p style="color: red">a</p>'],
  ['an id or name that hides a property of the document', '<a id="root" name="body" class="fixed">a</a>', '<a>a</a>'],
  ['a link that runs a script', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['a link that hides its script', '<a href=" java&#10;script:alert(1)">a</a>', '<a>a</a>'],
  ...['JavaScript:', '&#1;javascript:', 'java&Tab;script:', 'javascript&colon;', '&#xa0;javascript:', 'vbscript:'].map(
    (scheme) => [`a link with ${scheme}`, `<a href="${scheme}alert(1)">a</a>`, '<a>a</a>'] as const,
  ),
  ['a link that contains a page as data', '<a href="data:text/html,<script>alert(1)</script>">a</a>', '<a>a</a>'],
  ['a link to an insecure web page', '<a href="http://spy.test">a</a>', '<a>a</a>'],
  ['a link to another application', '<a href="intent://spy.test#Intent;end">a</a>', '<a>a</a>'],
  ['a link without a scheme', '<a href="//spy.test">a</a>', '<a>a</a>'],
  [
    'attributes that track a link or change where it opens',
    '<a href="https://vomo.test/" ping="https://spy.test" target="_top" download>a</a>',
    '<a href="https://vomo.test/">a</a>',
  ],
  ['a relative link', '<a href="/index.html">a</a>', '<a>a</a>'],
  ['a comment that ends early', 'a<!--><img src onerror=alert(1)>-->', 'a--&gt;'],
  ['markup in an attribute', 'a<noscript><p title="</noscript><img src onerror=alert(1)>">', 'a'],
  ['a tag without an end', '<p><b>a</p><img src onerror=alert(1)//', '<p><b>a</b></p>'],
  ['formulas that turn into markup', '<math><mtext><table><mglyph><style><img src onerror=alert(1)>', ''],
])('forbidden HTML is removed: %s', (_, html, rest) => {
  showHtml(box, html)
  expect(box.innerHTML.replaceAll(' style=""', '')).toBe(rest)
})
