import { formatString } from '#/extension/ex_date'
import { formatRank } from '#/extension/ex_int'
import type { GamePartyIMModel } from '#/model/home/game_party'
import { router } from '#/router/app_router'
import { GamePartyCreatPageRoute } from '#/router/routes'
import { askParty } from '#/services/party/open_party'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showToast } from '#/widgets/vomo_toast'
import { MessageFooter, MessageLine } from './system_message_card'

interface Props {
  party: GamePartyIMModel
}

/** Content of the message that a party begins. A tap on the last row enters its room. */
export const SystemMessageGamePartyStarWidget = ({ party: { roomNo, topic, roomId, uid } }: Props) => (
  <>
    <MessageLine label={tr('Room ID')}>{roomNo ?? 0}</MessageLine>
    <MessageLine label={tr('Party name')}>{topic}</MessageLine>
    <MessageFooter onTap={() => roomManagerProvider().tryEnterRoom(roomId, { fromUid: uid ?? undefined })}>
      {tr('Go to Party')}
    </MessageFooter>
  </>
)

/** Content of the message with the results of a party that has ended. */
export function SystemMessageGamePartyEndWidget({ party }: Props) {
  const { topic, duration, beginTime, onlineCount, receiveTotal, settleGold } = party
  return (
    <>
      <MessageLine label={tr('Party name')}>{topic}</MessageLine>
      <MessageLine label={tr('Duration')}>{tr('{}min', duration ?? 0)}</MessageLine>
      <MessageLine label={tr('Start time')}>
        <bdi dir="ltr">{beginTime && formatString(beginTime)}</bdi>
      </MessageLine>
      <MessageLine label={tr('Maximum number of people in the room')}>{onlineCount ?? 0}</MessageLine>
      <MessageLine label={tr('Party turnover')}>
        <AssetGenImage src="assets/images/system_party_diamond.webp" className="me-4 inline size-16" />
        {formatRank(receiveTotal ?? 0)}
      </MessageLine>
      <MessageLine label={tr('Effective number of microphone users')}>{onlineCount ?? 0}</MessageLine>
      <MessageLine label={tr('Award')}>
        <span className="inline-flex items-center gap-4 rounded-w-10 bg-gold/20 px-8 text-gold">
          <AssetGenImage src="assets/images/icon_function_gold_coin.webp" className="size-14" />
          <bdi dir="ltr">x {settleGold ?? 0}</bdi>
        </span>
      </MessageLine>
    </>
  )
}

/**
 * Content of the message that a party needs another cover. Until the party begins, a tap on the last row opens the form
 * to change it. After that, a toast says that it can't be changed.
 */
export function SystemMessageGamePartyImgErrorWidget({ party: { partyId, topic } }: Props) {
  const change = async () => {
    const party = await askParty(partyId)
    if (party?.isUpcoming) void router.push(GamePartyCreatPageRoute({ partyId }))
    else if (party) showToast(tr('cannot be modified'))
  }
  return (
    <>
      <MessageLine label={tr('Party name')}>{topic}</MessageLine>
      <MessageFooter onTap={change}>{tr('Go to Process')}</MessageFooter>
    </>
  )
}
