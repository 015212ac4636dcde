import { envProvider } from '#/config/env'
import { type Text, tr, trWith } from '#/utils/translate'
import { tap } from '#/widgets/tap'

interface Props {
  /** With holes for both. */
  text: Text
  terms: 'Terms of use' | 'Terms of Service'
  onTap: (url: string) => void
}

/** What a user agrees to, both texts as links. */
export function VomoPrivacyLinks({ text, terms, onTap }: Props) {
  const { userAgreementUrl, privacyPolicyUrl } = envProvider().state
  const link = (text: typeof terms | 'Privacy Policy', url: string) => (
    <span className="font-bold text-gold underline-offset-2 active:underline" {...tap(() => onTap(url))}>
      {tr(text)}
    </span>
  )
  return trWith(text, link(terms, userAgreementUrl), link('Privacy Policy', privacyPolicyUrl))
}
