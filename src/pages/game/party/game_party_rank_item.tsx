import { useState } from 'react'
import { formatRank } from '#/extension/ex_int'
import type { GamePartyModel, GamePartyRankModel } from '#/model/home/game_party'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { PagedItems } from '#/widgets/list_view/paged_items'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { gamePartyRankListProvider, PartyRank } from './game_party_detial'

/** Users who gave and who received the most gifts at a party, with the total value of the gifts. */
export function GamePartyRankItem({ party }: { party: GamePartyModel }) {
  const [tab, setTab] = useState(0)
  return (
    <>
      <TabBar
        tabs={[tr('Supporter'), tr('Star')]}
        index={tab}
        onIndexChange={setTab}
        className="mx-auto h-40 w-180 rounded-full bg-white/10"
        tabClassName="h-full grow basis-0 text-white/60 sp-13 aria-selected:font-semibold aria-selected:text-white"
        mark="size-full rounded-full bg-linear-to-r from-main-deep to-main-primary"
      />
      <p className="my-16 flex shrink-0 items-center justify-center gap-8 font-semibold sp-14 *:[i]:h-px *:[i]:w-32 *:[i]:bg-white/30">
        <i />
        <AssetGenImage src="assets/images/icon_me_diamond_new.webp" className="size-16" />
        {(tab === 0 ? party.receiveTotalVal : party.sendTotalVal) ?? 0}
        <i />
      </p>
      <TabPager index={tab} onIndexChange={setTab}>
        <GamePartyRankPage partyId={party.partyId} type={PartyRank.supporters} />
        <GamePartyRankPage partyId={party.partyId} type={PartyRank.stars} />
      </TabPager>
    </>
  )
}

const GamePartyRankPage = ({ partyId, type }: { partyId: number; type: number }) => (
  <div className="flex min-h-0 grow flex-col overflow-y-auto">
    <PagedItems list={gamePartyRankListProvider(partyId, type)}>{row}</PagedItems>
  </div>
)

const row = ({ uid, userNo, nick, avatar, gender, giftVal, userLevel }: GamePartyRankModel) => (
  <button className="flex h-64 w-full items-center gap-12 text-start" onClick={() => openUser(uid)}>
    <span className="relative">
      <VomoAvatarWidget avatar={avatar} gender={gender} size={44} />
      <span className="absolute end-0 bottom-0">
        <VomoGenderIcon gender={gender} size={16} />
      </span>
    </span>
    <span className="flex min-w-0 grow flex-col items-start gap-4">
      <VomoNikeTextWidget colors={userLevel?.vipColor} className="max-w-full truncate font-semibold sp-14">
        {nick}
      </VomoNikeTextWidget>
      <span className="text-white/60 sp-12">{tr('ID: {}', userNo)}</span>
    </span>
    <AssetGenImage src="assets/images/icon_me_diamond_new.webp" className="-me-8 size-16" />
    <b className="sp-14">{formatRank(giftVal)}</b>
  </button>
)
