import { device } from '#/platform/device'
import { client } from '#/services/api/common/client'
import { SpUtil } from '#/utils/sp_util'
import { Language, translateTo, translation } from '#/utils/translate'
import { retryImport, wait } from '#/utils/wait'
import { myUserInfoProvider } from './my_user_info'

const languages = Object.values(Language)
/** Milliseconds that a start waits for its texts. */
const PATIENCE = 10_000

/** Whether the user has chosen a language that the server hasn't heard of. */
const UNREPORTED = 'untold_language'
const reportToServer = (language: Language) =>
  client.modifyLanguage(language).then(
    () => SpUtil.removeKey(UNREPORTED),
    () => {},
  )

/** The user's choice of language. The language on the screen is `translation.state.language`. */
export const LanguageSetting = {
  /**
   * Takes up the choice of the last run, else the phone's language. Never fails: English needs no table, and stands in
   * for one that takes too long.
   */
  async restore(): Promise<void> {
    const locale = device.locale()
    const own = languages.find((code) => locale.includes(code)) ?? Language.en
    const stored = await SpUtil.getString('current_device_language', own)
    const texts = translateTo(languages.find((code) => code === stored) ?? Language.en, retryImport)
    await Promise.race([texts, wait(PATIENCE)])
  },

  async set(language: Language, isOwnChoice = true): Promise<void> {
    if (!(await translateTo(language))) return
    void SpUtil.setString('current_device_language', language)
    myUserInfoProvider.invalidate()
    if (isOwnChoice) await SpUtil.setBool(UNREPORTED, true)
    void reportToServer(language)
  },

  /** Takes over what the server knows, unless the user has chosen another language since it was asked, or unheard. */
  async follow(known: string, asked: Language): Promise<void> {
    const { language } = translation.state
    if (await SpUtil.getBool(UNREPORTED, false)) void reportToServer(language)
    else if (language === asked)
      await LanguageSetting.set(languages.find((code) => code === known) ?? Language.en, false)
  },
}
