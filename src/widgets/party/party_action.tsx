import type { GamePartyModel } from '#/model/home/game_party'
import { joinParty, remindOfParty } from '#/services/party/open_party'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/**
 * Classes for the colours of the button: `act` to join or to set a reminder, `done` while a reminder is set, and `over`
 * once the party has ended or was cancelled.
 */
interface PartyActionLook {
  act: string
  done: string
  over: string
}
const dark = { act: 'bg-black text-white', done: 'bg-white/10 text-white', over: 'bg-white/10 text-white/30' }

interface Props {
  party: GamePartyModel
  look?: PartyActionLook
  /** Classes for the size and padding. */
  className?: string
  onReminded?: () => void
}

/**
 * Button to set or remove a reminder for a party, or to join the party once it has started. After the party, only a
 * text says that it has ended or was cancelled.
 */
export function PartyAction({ party, look = dark, className = 'h-40 min-w-110 px-12', onReminded }: Props) {
  const shape = `flex shrink-0 items-center justify-center gap-4 rounded-full ${className}`
  if (party.isOver)
    return <span className={`${shape} ${look.over}`}>{party.status === 3 ? tr('Ended') : tr('Canceled')}</span>
  if (party.isLive)
    return (
      <button className={`${shape} ${look.act}`} onClick={() => joinParty(party)}>
        <AssetGenImage src="assets/images/ic_home_live_icon_wave.webp" className="size-12" />
        {tr('Join')}
      </button>
    )
  if (!party.isUpcoming) return null
  const remind = async () => (await remindOfParty(party)) && onReminded?.()
  return (
    <button className={`${shape} ${party.isSubscribe ? look.done : look.act}`} onClick={remind}>
      <AssetGenImage
        src={party.isSubscribe ? 'assets/images/ic_line_reminded_end.webp' : 'assets/images/ic_line_reminded.webp'}
        isTinted
        className="size-20"
      />
      {party.isSubscribe ? tr('Reminded') : tr('Remind')}
    </button>
  )
}
