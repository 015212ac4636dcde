// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { LanguageInfo } from '#/model/common/language_info'
import { device } from '#/platform/device'
import { client } from '#/services/api/common/client'
import { GlobalTextDecoration, trName } from '#/utils/global_text_decoration'
import { Language, translateTo, translation } from '#/utils/translate'
import { LanguageSetting } from './language_setting'

beforeEach(() => localStorage.clear())

test.each([
  ['fr-FR', null, 'en'],
  ['ar-EN-x-en', null, 'en'],
  ['tr-TR', null, 'tr'],
  ['tr-TR', '"ar"', 'ar'],
  ['tr-TR', '"xx"', 'en'],
  ['tr-TR', 'damaged', 'tr'],
])('on a phone in %s with the stored choice %s, the application starts in %s', async (locale, choice, language) => {
  vi.spyOn(device, 'locale').mockReturnValue(locale)
  if (choice) localStorage.setItem('vomo.current_device_language', choice)
  await LanguageSetting.restore()
  expect(translation.state.language).toBe(language)
})

test('a new language is stored and reported to the server once', async () => {
  await translateTo(Language.ar)
  const tell = vi.spyOn(client, 'modifyLanguage').mockRejectedValue(new Error('offline'))
  await LanguageSetting.set(Language.tr)
  await LanguageSetting.set(Language.tr)
  expect(tell.mock.calls).toEqual([['tr']])
  expect(document.documentElement.dir).toBe('ltr')
  expect(localStorage.getItem('vomo.current_device_language')).toBe('"tr"')
})

test('a user who switches back while translations load keeps the first language', async () => {
  await translateTo(Language.en)
  let respond = () => {}
  const turkish = translateTo(Language.tr, (table) => new Promise((end) => (respond = () => end(table()))))
  await LanguageSetting.set(Language.en)
  respond()
  await turkish
  expect(translation.state.language).toBe('en')
})

test('a missing translation is replaced by English, except an empty Arabic text', async () => {
  const shown = []
  for (const language of Object.values(Language)) {
    await translateTo(language)
    const name = trName(new LanguageInfo({ en: 'Rose', ar: '', tr: 'Gül' }))
    shown.push([GlobalTextDecoration.toggle('', 'Rose', { tr: 'Gül', id: '' }), name])
  }
  expect(shown).toEqual([
    ['Rose', 'Rose'],
    ['', 'Rose'],
    ['Gül', 'Gül'],
    ['Rose', 'Rose'],
  ])
})

test('the server’s language doesn’t replace a choice that is unreported or newer than the request', async () => {
  await translateTo(Language.en)
  const tell = vi.spyOn(client, 'modifyLanguage').mockReset().mockRejectedValueOnce(new Error('offline'))
  tell.mockResolvedValue(undefined)
  const isReported = () => vi.waitFor(() => expect(localStorage.getItem('vomo.untold_language')).toBeNull())
  await LanguageSetting.set(Language.ar)
  await LanguageSetting.follow('en', Language.ar)
  await isReported()
  expect([translation.state.language, tell.mock.calls]).toEqual(['ar', [['ar'], ['ar']]])

  await LanguageSetting.follow('en', Language.en)
  expect(translation.state.language).toBe('ar')
  await LanguageSetting.follow('tr', Language.ar)
  expect(translation.state.language).toBe('tr')
})

test('the server’s language is applied as soon as its translations can be loaded', async () => {
  await translateTo(Language.en)
  const load = vi.fn().mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue({ default: {} })
  vi.doMock('#/translations/id.json', load)
  const done = LanguageSetting.follow('id', Language.en)
  await vi.waitFor(() => expect(load).toHaveBeenCalled())
  expect(translation.state.language).toBe('en')
  await vi.waitFor(() => {
    dispatchEvent(new Event('online'))
    expect(translation.state.language).toBe('id')
  })
  await done
})
