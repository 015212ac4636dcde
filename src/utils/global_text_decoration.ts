import type { LanguageInfo } from '#/model/common/language_info'
import type { UserLevel } from '#/model/me/user_details'
import { Language, translation } from './translate'

type Text = string | null | undefined

/** Picks among the variants of what the server sends in several languages. */
export const GlobalTextDecoration = {
  get isRightToLeft(): boolean {
    return translation.state.language === Language.ar
  },

  /** English stands in for a missing variant, but not for an Arabic one. */
  toggle(ar: Text, en: Text, { tr, id }: { tr?: Text; id?: Text } = {}): string {
    const variant = { ar: ar ?? '', en, tr: tr || en, id: id || en }[translation.state.language]
    return variant ?? ''
  },

  /** The same among the variants of one record. */
  toggleInfo: (info: LanguageInfo | null | undefined): string =>
    GlobalTextDecoration.toggle(info?.ar, info?.en, info ?? {}),
}

/** A name in the current language, or in English where that is missing. */
export const trName = (info: LanguageInfo | null | undefined): string =>
  info?.[translation.state.language] || info?.en || ''

export const trAristocracyUrl = (level: UserLevel | null | undefined): string | null | undefined =>
  GlobalTextDecoration.isRightToLeft ? level?.aristocracyArIcon : level?.aristocracyEnIcon
