import { device } from '#/platform/device'
import { client } from '#/services/api/common/client'
import { SpUtil } from '#/utils/sp_util'
import { Language, translateTo, translation } from '#/utils/translate'
import { retryImport, wait } from '#/utils/wait'
import { myUserInfoProvider } from './my_user_info'

const languages = Object.values(Language)
/** Time that the start of the application waits for the translations, in milliseconds. */
const MAX_WAIT = 10_000

/** Preference that is true while the server doesn't know which language the user has chosen. */
const UNREPORTED = 'untold_language'
const reportToServer = (language: Language) =>
  client.modifyLanguage(language).then(
    () => SpUtil.removeKey(UNREPORTED),
    () => {},
  )

/** The user's choice of language. The language on the screen is `translation.state.language`. */
export const LanguageSetting = {
  /**
   * Restores the language of the last run, or uses the phone's language. Never rejects: if the translations aren't
   * loaded within 10 seconds, the application starts in English and switches later.
   */
  async restore(): Promise<void> {
    const locale = device.locale()
    const own = languages.find((code) => locale.includes(code)) ?? Language.en
    const stored = await SpUtil.getString('current_device_language', own)
    const texts = translateTo(languages.find((code) => code === stored) ?? Language.en, retryImport)
    await Promise.race([texts, wait(MAX_WAIT)])
  },

  /** Switches the language and stores the choice. `isOwnChoice` is false if it comes from the server. */
  async set(language: Language, isOwnChoice = true): Promise<void> {
    if (!(await translateTo(language))) return
    void SpUtil.setString('current_device_language', language)
    myUserInfoProvider.invalidate()
    if (isOwnChoice) await SpUtil.setBool(UNREPORTED, true)
    void reportToServer(language)
  },

  /**
   * Switches to `known`, the language that the server has stored, unless the user has chosen another one since that
   * was requested. `asked` is the language from before the request. If the server doesn't know the user's last choice
   * yet, nothing is switched, and that choice is reported again.
   */
  async follow(known: string, asked: Language): Promise<void> {
    const { language } = translation.state
    if (await SpUtil.getBool(UNREPORTED, false)) void reportToServer(language)
    else if (language === asked)
      await LanguageSetting.set(languages.find((code) => code === known) ?? Language.en, false)
  },
}
