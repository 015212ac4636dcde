import { crashReporter } from '#/platform/crash_reporter'
import { device } from '#/platform/device'
import { client } from '#/services/api/common/client'
import { SpUtil } from '#/utils/sp_util'
import { Language, translateTo } from '#/utils/translate'
import { myUserInfoProvider } from './my_user_info'

const languages = Object.values(Language)

/** The user's choice of language. The language on the screen is `translation.state.language`. */
export const LanguageSetting = {
  /** Takes up the choice of the last run, else the phone's language. Never fails: English needs no table. */
  async restore(): Promise<void> {
    const locale = device.locale()
    const own = languages.find((code) => locale.includes(code)) ?? Language.en
    const stored = await SpUtil.getString('current_device_language', own)
    await translateTo(languages.find((code) => code === stored) ?? Language.en).catch(crashReporter.recordError)
  },

  async set(language: Language): Promise<void> {
    if (!(await translateTo(language))) return
    void SpUtil.setString('current_device_language', language)
    myUserInfoProvider.invalidate()
    client.modifyLanguage(language).catch(() => {})
  },
}
