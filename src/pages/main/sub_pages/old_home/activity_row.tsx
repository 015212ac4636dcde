import type { ReactNode } from 'react'
import { formatTimeString } from '#/extension/ex_date'
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { Guests } from '#/pages/main/sub_pages/dynamic/older/guests'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  activity: DynamicListBeanModel
  /** Button at the end of the last line, for example to join. */
  action?: ReactNode
  /** Called when the user returns from the page of the post, where they may have joined or left the activity. */
  onReturn: () => void
}

/** List row for a post about an activity that users can join, with its topic, time, place and participants. */
export function ActivityRow({ activity, action, onReturn }: Props) {
  const { topic, context, description, stime, etime, address, sendUser, userBaseInfo: guests, isCollect } = activity
  return (
    <div
      className="flex w-full shrink-0 flex-col gap-10 rounded-w-12 bg-white/10 p-12"
      {...tap(() => void openMoment(activity).then(onReturn))}
    >
      <div className="flex gap-12">
        <span className="relative size-110 shrink-0 overflow-clip rounded-w-10">
          <MomentCover moment={activity} size={110} play="size-32" />
          {isCollect && (
            <span className="absolute start-0 top-0 flex h-20 w-38 items-center justify-center rounded-ee-w-10 bg-main-primary">
              <AssetGenImage src="assets/images/activityJoinWhite.png" className="w-14" />
            </span>
          )}
        </span>
        <div className="flex min-w-0 grow flex-col gap-6">
          <h2 dir="auto" className="truncate font-bold sp-16">
            {topic || context}
          </h2>
          <p dir="auto" className="line-clamp-2 text-white/80 sp-13">
            {description}
          </p>
          {stime && (
            <Fact icon="assets/images/time.png">
              <bdi>{`${formatTimeString(stime).slice(5)} - ${formatTimeString(etime).slice(5)}`}</bdi>
            </Fact>
          )}
          <Fact icon="assets/images/location.png">{address}</Fact>
        </div>
      </div>
      <div className="flex items-center gap-8 text-white/60 sp-12">
        <VomoAvatarWidget avatar={sendUser?.avatar} gender={sendUser?.gender} size={22} />
        <span className="me-auto flex min-w-0">
          <span dir="auto" className="truncate">
            {sendUser?.nick}
          </span>
        </span>
        <Guests guests={guests} most={3} />
        {action}
      </div>
    </div>
  )
}

const Fact = ({ icon, children }: { icon: AssetImage; children: ReactNode }) => (
  <p className="flex items-center gap-4 text-white/80 sp-12">
    <AssetGenImage src={icon} className="size-14 shrink-0" />
    <span dir="auto" className="truncate">
      {children}
    </span>
  </p>
)
