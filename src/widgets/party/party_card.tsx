import type { ReactNode } from 'react'
import type { GamePartyModel } from '#/model/home/game_party'
import { openParty } from '#/services/party/open_party'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { PartyCover } from './party_cover'

async function share(party: GamePartyModel) {
  const { PartyShareInvitationWidget } = await import('#/pages/room/voice_room/widgets/share/vomo_share_invitation')
  PartyShareInvitationWidget.show(party)
}

interface Props {
  party: GamePartyModel
  canOpen?: boolean
  /** Shown after the host's name, such as a button to join. */
  children: ReactNode
}

/** Party in a list, with its picture, its topic and its host. If `canOpen` is true, a tap opens the party. */
export const PartyCard = ({ party, canOpen = true, children }: Props) => (
  <div
    {...(canOpen && tap(() => openParty(party)))}
    className="mb-12 flex flex-col gap-12 rounded-w-16 bg-white/10 p-16 text-white/90 transition-[scale] sp-14 active:not-has-[button:active]:scale-97"
  >
    <PartyCover party={party} className="h-180 w-full rounded-w-12 sp-12" />
    <p dir="auto" className="line-clamp-2">
      {party.topic}
    </p>
    <div className="flex items-center gap-8">
      <VomoAvatarWidget avatar={party.createUserInfo.avatar} gender={party.createUserInfo.gender} size={32} />
      <span dir="auto" className="min-w-0 grow truncate">
        {party.createUserInfo.nick}
      </span>
      <VomoIconButton
        icon="assets/images/game_party_share.webp"
        label={tr('Share')}
        className="size-26"
        isTinted
        onClick={() => void share(party)}
      />
      {children}
    </div>
  </div>
)
