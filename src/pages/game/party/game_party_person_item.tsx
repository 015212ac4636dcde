import { UNKNOWN } from '#/extension/ex_int'
import type { GamePartyModel } from '#/model/home/game_party'
import type { SimpleBaseUserInfo } from '#/model/me/base_user_info'
import { useWatch } from '#/state/use_state_object'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { gamePartyFollowerListProvider } from './game_party_detial'

/** The host of a party, and the users who will be reminded of it. */
export function GamePartyPersonItem({ party: { partyId, createUserInfo } }: { party: GamePartyModel }) {
  const followers = gamePartyFollowerListProvider(partyId)
  useWatch(followers)
  return (
    <>
      <h2 className="text-white/60 sp-12">{tr('Creater')}</h2>
      {row(createUserInfo)}
      <h2 className="mt-8 text-white/60 sp-12">{tr('Follower({})', followers.total ?? UNKNOWN)}</h2>
      <PagedItems list={followers}>{row}</PagedItems>
    </>
  )
}

const row = ({ uid, avatar, gender, nick, userLevel }: SimpleBaseUserInfo) => (
  <button className="flex h-64 w-full items-center gap-12 text-start" onClick={() => openUser(uid)}>
    <VomoAvatarWidget avatar={avatar} gender={gender} size={44} />
    <VomoNikeTextWidget colors={userLevel?.vipColor} className="min-w-0 truncate font-semibold sp-14">
      {nick}
    </VomoNikeTextWidget>
  </button>
)
