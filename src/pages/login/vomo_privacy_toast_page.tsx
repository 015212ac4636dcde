import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoPrivacyLinks } from './vomo_privacy_links'

/** Dialog that asks the user to agree to the terms. Shown if they want to sign in without having ticked the box. */
export const VomoPrivacyToastPage = ({ onClose }: { onClose: (agree?: boolean) => void }) => (
  <div className="flex w-295 flex-col items-center rounded-w-16 bg-page p-24 text-center text-white">
    <h2 className="font-semibold sp-18">{tr('Please read and agree')}</h2>
    <p className="my-16 leading-normal text-white/90 sp-14">
      <VomoPrivacyLinks
        text="In order to better protect your rights and interests, please read and agree to the {} and {}"
        terms="Terms of Service"
        onTap={LinkHandle.openUrl}
      />
    </p>
    <VomoEmberButton className="w-247" onClick={() => onClose(true)}>
      {tr('Agree to Continue')}
    </VomoEmberButton>
    <button className="h-48 w-247 text-white/60 sp-14" onClick={() => onClose()}>
      {tr('Disagree')}
    </button>
  </div>
)
