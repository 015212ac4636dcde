import { GamePartyModel } from '#/model/home/game_party'
import { showParty } from '#/services/party/open_party'
import { readJson } from '#/utils/read_json'
import { PartyCover } from '#/widgets/party/party_cover'
import { tap } from '#/widgets/tap'
import type { ChatItemProps } from './chat_items'

/** Chat message: the room has a party. A tap shows its details. */
export function VomoChatPartyMsgItem({ message: { msg } }: ChatItemProps) {
  const party = GamePartyModel.fromJson(readJson(msg))
  return (
    <div
      {...tap(() => showParty(party))}
      className="mx-16 mb-10 w-213 overflow-clip rounded-w-12 bg-white/10 text-white/90 active:bg-white/15"
    >
      <PartyCover party={party} className="h-129 w-full rounded-w-12 sp-9" />
      <p dir="auto" className="m-10 line-clamp-2 sp-14">
        {party.topic}
      </p>
    </div>
  )
}
