import { envProvider } from '../../config/env'
import { router } from '../../router/app_router'
import { BrowserPageRoute } from '../../router/routes'
import { tr } from '../../utils/translate'

const Link = ({ text, url }: { text: string; url: string }) => (
  <button
    className="inline font-bold text-gold underline-offset-2 active:underline"
    onClick={() => void router.push(BrowserPageRoute({ url }))}
  >
    {tr(text)}
  </button>
)

/** What a user agrees to, both texts as links. */
export function VomoPrivacyLinks({ terms }: { terms: 'Terms of use' | 'Terms of Service' }) {
  const { userAgreementUrl, privacyPolicyUrl } = envProvider().state
  return (
    <>
      <Link text={terms} url={userAgreementUrl} />
      {tr(' and ')}
      <Link text="Privacy Policy" url={privacyPolicyUrl} />
    </>
  )
}
