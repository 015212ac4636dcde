import type { GamePartyModel } from '#/model/home/game_party'
import { router } from '#/router/app_router'
import { GamePartyDetialPageRoute } from '#/router/routes'
import { askParty } from '#/services/party/open_party'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { PartyCover } from '#/widgets/party/party_cover'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { Card, type CardProps } from './card'

/** Enters the party's room while the party is running. Otherwise, opens its page. */
async function visit(partyId: number) {
  const party = await askParty(partyId)
  if (party?.isLive) void roomManagerProvider().tryEnterRoom(party.roomId, { fromUid: party.uid })
  else if (party) router.go(GamePartyDetialPageRoute({ partyId }))
}

export const P2PChatSharePartyWidget = ({ payload: party }: CardProps<GamePartyModel>) => (
  <Card isActivity className="w-233 flex-col gap-8 p-10" onTap={() => void visit(party.partyId)}>
    <PartyCover
      party={party.copyWith({ picUrl: VomoImageUtils.ofUser(party.picUrl) })}
      className="h-129 w-full rounded-w-10 sp-9"
    />
    <b dir="auto" className="line-clamp-2">
      {party.topic}
    </b>
    <span className="flex w-full items-center gap-6 sp-12">
      <VomoAvatarWidget
        avatar={VomoImageUtils.ofUser(party.createUserInfo.avatar ?? '')}
        gender={party.createUserInfo.gender}
        size={25}
      />
      <span dir="auto" className="truncate">
        {party.createUserInfo.nick}
      </span>
    </span>
  </Card>
)
