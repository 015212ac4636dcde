import type { LanguageInfo } from '#/model/common/language_info'
import type { UserLevel } from '#/model/me/user_details'
import { Language, translation } from './translate'

type Text = string | null | undefined

/** Selects the text in the current language when the server sends a text in several languages. */
export const GlobalTextDecoration = {
  get isRightToLeft(): boolean {
    return translation.state.language === Language.ar
  },

  /**
   * Returns the text in the current language. Falls back to English for a missing Turkish or Indonesian text, but to an
   * empty string for a missing Arabic one.
   */
  toggle(ar: Text, en: Text, { tr, id }: { tr?: Text; id?: Text } = {}): string {
    const variant = { ar: ar ?? '', en, tr: tr || en, id: id || en }[translation.state.language]
    return variant ?? ''
  },

  /** Returns the text in the current language, as `toggle` does, from a record with the texts in all languages. */
  toggleInfo: (info: LanguageInfo | null | undefined): string =>
    GlobalTextDecoration.toggle(info?.ar, info?.en, info ?? {}),
}

/** Returns a name in the current language, or in English if that is missing. */
export const trName = (info: LanguageInfo | null | undefined): string =>
  info?.[translation.state.language] || info?.en || ''

export const trAristocracyUrl = (level: UserLevel | null | undefined): string | null | undefined =>
  GlobalTextDecoration.isRightToLeft ? level?.aristocracyArIcon : level?.aristocracyEnIcon
