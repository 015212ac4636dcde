import { device } from '#/platform/device'
import { client } from '#/services/api/common/client'
import { SpUtil } from '#/utils/sp_util'
import { Language, translateTo, translation } from '#/utils/translate'
import { retryImport, wait } from '#/utils/wait'
import { myUserInfoProvider } from './my_user_info'

const languages = Object.values(Language)
/** Maximum time that the start of the application waits for the translations, in milliseconds. */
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

  /**
   * Switches the language, stores it, and reports it to the server. Does nothing if the language is already in use.
   * `isOwnChoice` is false if the language comes from the server. Then the user isn't waiting, so translations that
   * can't be loaded are retried.
   */
  async set(language: Language, isOwnChoice = true): Promise<void> {
    if (!(await translateTo(language, isOwnChoice ? undefined : retryImport))) return
    void SpUtil.setString('current_device_language', language)
    myUserInfoProvider.invalidate()
    if (isOwnChoice) await SpUtil.setBool(UNREPORTED, true)
    void reportToServer(language)
  },

  /**
   * Switches to `known`, the language that the server has stored. `asked` is the language from before the request: if
   * the user has changed it since, nothing is switched. If the user's last choice hasn't reached the server yet, it is
   * reported again instead.
   */
  async follow(known: string, asked: Language): Promise<void> {
    const { language } = translation.state
    if (await SpUtil.getBool(UNREPORTED, false)) void reportToServer(language)
    else if (language === asked)
      await LanguageSetting.set(languages.find((code) => code === known) ?? Language.en, false)
  },
}
