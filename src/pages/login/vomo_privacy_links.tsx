import { envProvider } from '#/config/env'
import { type Text, tr, trWith } from '#/utils/translate'
import { tap } from '#/widgets/tap'

interface Props {
  /** Sentence with a placeholder `{}` for each of the two links. */
  text: Text
  terms: 'Terms of use' | 'Terms of Service'
  onTap: (url: string) => void
}

/** A sentence with links to the terms of use and the privacy policy. */
export function VomoPrivacyLinks({ text, terms, onTap }: Props) {
  const { userAgreementUrl, privacyPolicyUrl } = envProvider().state
  const link = (text: typeof terms | 'Privacy Policy', url: string) => (
    <span className="font-bold text-gold underline-offset-2 active:underline" {...tap(() => onTap(url))}>
      {tr(text)}
    </span>
  )
  return trWith(text, link(terms, userAgreementUrl), link('Privacy Policy', privacyPolicyUrl))
}
