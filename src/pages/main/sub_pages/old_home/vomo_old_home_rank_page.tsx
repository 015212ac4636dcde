import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { oldHomeUserRankProvider } from './vomo_old_home_provider'

/** Ranking of users by their score. */
export function VomoOldHomeRankPage() {
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Rank')} />
      <div className="flex min-h-0 grow flex-col gap-10 overflow-y-auto px-16 py-8 pb-safe">
        <Loaded of={oldHomeUserRankProvider()}>
          {(ranks) =>
            ranks.map(({ uid, seqNo, avatar, gender, nick, rankVal }, i) => (
              <button
                key={uid ?? i}
                className="flex w-full shrink-0 items-center gap-12 rounded-w-10 bg-white/10 p-10"
                onClick={() => uid && router.push(MeHomePageRoute({ userUid: uid, isPopChat: false }))}
              >
                <span className="min-w-24 text-gold tabular-nums sp-18">{seqNo}</span>
                <VomoAvatarWidget avatar={avatar} gender={gender} size={60} />
                <span dir="auto" className="truncate sp-15">
                  {nick}
                </span>
                <span className="ms-auto text-gold tabular-nums sp-16">{rankVal ?? 0}</span>
              </button>
            ))
          }
        </Loaded>
      </div>
    </VomoCommonBGView>
  )
}
