import type { ReactNode } from 'react'
import type { GamePartyModel } from '../../../../../model/home/game_party'
import { authenticationUIDProvider } from '../../../../../services/state_manager/authentication_state'
import { tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { joinParty, openParty } from '../../../../../widgets/party/open_party'
import { PartyCover } from '../../../../../widgets/party/party_cover'
import { VomoEffectPlayer } from '../../../../../widgets/svga/vomo_effect_player'
import { tap } from '../../../../../widgets/tap'
import { VomoAvatarWidget } from '../../../../../widgets/vomo_avatar'

interface Props {
  party: GamePartyModel
  /** Among the parties of the past. */
  isHistory: boolean
  /** Sets a reminder, or takes it away. */
  onRemind: () => void
}

const isOver = ({ status }: GamePartyModel) => status === 3 || status === 4

/** A party of the room, and what the user can do about it. */
export function GamePartyItem({ party, isHistory, onRemind }: Props) {
  const { topic, createUserInfo: host } = party
  const canOpen = !isHistory || !isOver(party)
  return (
    <div
      {...(canOpen && tap(() => openParty(party)))}
      className="mb-12 flex flex-col gap-12 rounded-w-16 bg-white/10 p-16 text-white/90 sp-14"
    >
      <PartyCover party={party} className="h-180 w-full rounded-w-12 sp-12" />
      <p dir="auto" className="line-clamp-2">
        {topic}
      </p>
      <div className="flex items-center gap-8">
        <VomoAvatarWidget avatar={host.avatar} size={32} />
        <span dir="auto" className="min-w-0 grow truncate">
          {host.nick}
        </span>
        <PartyAction party={party} isHistory={isHistory} onRemind={onRemind} />
      </div>
    </div>
  )
}

const looks = {
  history: { act: 'bg-black text-white', done: 'bg-main-gray text-black', over: 'bg-main-gray text-black/20' },
  list: { act: 'bg-white/10 text-white', done: 'bg-white/10 text-white', over: 'bg-white/10 text-white/30' },
}
const form = 'flex h-40 w-110 shrink-0 items-center justify-center gap-4 rounded-full'

/** What can be done depends on how far the party is. Its host needs no reminder. */
function PartyAction({ party, isHistory, onRemind }: Props): ReactNode {
  const look = looks[isHistory ? 'history' : 'list']
  if (isOver(party))
    return <span className={`${form} ${look.over}`}>{party.status === 3 ? tr('Ended') : tr('Canceled')}</span>
  if (party.isLive)
    return (
      isHistory && (
        <button className={`${form} ${look.act}`} onClick={() => joinParty(party)}>
          <VomoEffectPlayer src="assets/animations/game_party_online_w.pag" loop className="size-12" />
          {tr('Join')}
        </button>
      )
    )
  const isMine = party.createUserInfo.uid === authenticationUIDProvider().value
  if (!party.isAhead || (isMine && !isHistory)) return null
  return (
    <button className={`${form} ${party.isSubscribe ? look.done : look.act}`} onClick={onRemind}>
      <AssetGenImage
        src={party.isSubscribe ? 'assets/images/ic_line_reminded_end.webp' : 'assets/images/ic_line_reminded.webp'}
        isTinted
        className="size-20"
      />
      {party.isSubscribe ? tr('Reminded') : tr('Remind')}
    </button>
  )
}
