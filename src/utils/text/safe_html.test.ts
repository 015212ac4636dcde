// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { showHtml } from './safe_html'

const box = document.createElement('div')

test('a text can be read before the filter is there', async () => {
  showHtml(box, '<p>Hello <b>Ann</b></p>')
  expect(box.innerHTML).toBe('Hello Ann')
  await vi.waitFor(() => expect(box.innerHTML).toBe('<p>Hello <b>Ann</b></p>'))
})

test.each([
  ['colours', '<font color="red">a</font><span style="color: blue">b</span>'],
  ['a page of the application', '<a href="vomo:///main/level">a</a>'],
  ['a secure page', '<a href="https://vomo.test/">a</a>'],
])('%s stay', (_, html) => {
  showHtml(box, html)
  expect(box.innerHTML).toBe(html)
})

test.each<readonly [string, string, string]>([
  ['a script', 'a<script>alert(1)</script>', 'a'],
  ['a handler', '<p onclick="alert(1)">a</p>', '<p>a</p>'],
  ['a picture', 'a<img src="https://spy.test/a.png" onerror="alert(1)">', 'a'],
  ['a drawing', 'a<svg onload="alert(1)"><a xlink:href="javascript:alert(1)">b</a></svg>', 'a'],
  [
    'a picture in several sizes',
    '<picture><source srcset="https://spy.test"></picture><img srcset="https://spy.test 2x">a',
    'a',
  ],
  ['a film', 'a<video poster="https://spy.test"></video><audio src="https://spy.test" autoplay></audio>', 'a'],
  ['an embedded file', 'a<object data="https://spy.test"></object><embed src="https://spy.test">', 'a'],
  ['a ground', '<table background="https://spy.test"><tr><td>a</td></tr></table>', 'a'],
  ['a frame', 'a<iframe src="https://spy.test"></iframe>', 'a'],
  ['a form', '<form action="https://spy.test"><input name="password">a</form>', 'a'],
  ['a style sheet', 'a<style>* { display: none }</style><link rel="stylesheet" href="https://spy.test">', 'a'],
  ['a new base', 'a<base href="https://spy.test"><meta http-equiv="refresh" content="0;url=https://spy.test">', 'a'],
  [
    'a place over the page',
    '<p style="position: fixed; inset: 0; background: url(https://spy.test)">a</p>',
    '<p>a</p>',
  ],
  [
    'a style that loads',
    '<p style="--a: url(https://spy.test); list-style: var(--a); cursor: url(https://spy.test), auto">a</p>',
    '<p>a</p>',
  ],
  ['a colour with more behind it', '<p style="color: red; position: fixed">a</p>', '<p style="color: red">a</p>'],
  ['a name that hides another', '<a id="root" name="body" class="fixed">a</a>', '<a>a</a>'],
  ['a script address', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['a hidden script address', '<a href=" java&#10;script:alert(1)">a</a>', '<a>a</a>'],
  ...['JavaScript:', '&#1;javascript:', 'java&Tab;script:', 'javascript&colon;', '&#xa0;javascript:', 'vbscript:'].map(
    (scheme) => [`${scheme} as an address`, `<a href="${scheme}alert(1)">a</a>`, '<a>a</a>'] as const,
  ),
  ['a data address', '<a href="data:text/html,<script>alert(1)</script>">a</a>', '<a>a</a>'],
  ['an insecure page', '<a href="http://spy.test">a</a>', '<a>a</a>'],
  ['an app of another maker', '<a href="intent://spy.test#Intent;end">a</a>', '<a>a</a>'],
  ['a host without a scheme', '<a href="//spy.test">a</a>', '<a>a</a>'],
  [
    'what a link tells and where it opens',
    '<a href="https://vomo.test/" ping="https://spy.test" target="_top" download>a</a>',
    '<a href="https://vomo.test/">a</a>',
  ],
  ['a page beside this one', '<a href="/index.html">a</a>', '<a>a</a>'],
  ['a comment that ends early', 'a<!--><img src onerror=alert(1)>-->', 'a--&gt;'],
  ['markup in an attribute', 'a<noscript><p title="</noscript><img src onerror=alert(1)>">', 'a'],
  ['a tag without an end', '<p><b>a</p><img src onerror=alert(1)//', '<p><b>a</b></p>'],
  ['mathematics that turn into markup', '<math><mtext><table><mglyph><style><img src onerror=alert(1)>', ''],
])('%s goes', (_, html, rest) => {
  showHtml(box, html)
  expect(box.innerHTML.replaceAll(' style=""', '')).toBe(rest)
})
