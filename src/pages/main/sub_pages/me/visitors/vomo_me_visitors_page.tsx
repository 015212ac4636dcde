import type { UserVisitorModel } from '#/model/me/me_model'
import { tr } from '#/utils/translate'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { dayOf, vomoUserVisitorsProvider } from './vomo_user_visitors'

/** Page with the users who have visited the signed-in user's profile, grouped by day. */
export function VomoMeVisitorsPage() {
  const visitors = vomoUserVisitorsProvider()
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar titleStr={tr('Vistors')} />
      <VomoListView list={visitors} className="pb-safe">
        {(visitor, i) => {
          const before = visitors.items[i - 1]
          return <Visitor visitor={visitor} isFirstOfDay={!before || dayOf(before) !== dayOf(visitor)} />
        }}
      </VomoListView>
    </VomoCommonBGView>
  )
}

function Visitor({ visitor, isFirstOfDay }: { visitor: UserVisitorModel; isFirstOfDay: boolean }) {
  const { userBaseInfo: user } = visitor
  return (
    <>
      {isFirstOfDay && (
        <h2 className="flex h-36 items-center px-16 text-white/60 sp-12">
          <time>{dayOf(visitor)}</time>
        </h2>
      )}
      <div className="flex min-h-80 items-center gap-12 px-16 py-10">
        <AvatarButton user={user} size={60} />
        <div className="flex min-w-0 grow flex-col gap-6">
          <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="truncate font-semibold sp-14">
            {user.nick}
          </VomoNikeTextWidget>
          <WarpUserTagsWidget user={user} />
        </div>
      </div>
    </>
  )
}
