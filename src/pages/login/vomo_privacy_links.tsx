import { envProvider } from '#/config/env'
import { tr } from '#/utils/translate'
import { tap } from '#/widgets/tap'

interface Props {
  terms: 'Terms of use' | 'Terms of Service'
  onTap: (url: string) => void
}

/** What a user agrees to, both texts as links. */
export function VomoPrivacyLinks({ terms, onTap }: Props) {
  const { userAgreementUrl, privacyPolicyUrl } = envProvider().state
  const link = (text: typeof terms | 'Privacy Policy', url: string) => (
    <span className="font-bold text-gold underline-offset-2 active:underline" {...tap(() => onTap(url))}>
      {tr(text)}
    </span>
  )
  return (
    <>
      {link(terms, userAgreementUrl)}
      {tr(' and ')}
      {link('Privacy Policy', privacyPolicyUrl)}
    </>
  )
}
