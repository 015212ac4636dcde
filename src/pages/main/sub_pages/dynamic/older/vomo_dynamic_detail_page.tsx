import { formatTimeString } from '#/extension/ex_date'
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { CommentRow } from '#/pages/main/sub_pages/dynamic/detail/comment_row'
import { DetailFrame } from '#/pages/main/sub_pages/dynamic/detail/detail_frame'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { MomentPictures } from '#/pages/main/sub_pages/dynamic/moment_pictures'
import { usePage } from '#/router/page_stack'
import { showFailure } from '#/utils/report_failure'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { showToast } from '#/widgets/vomo_toast'
import { Guests } from './guests'
import { JoinButton } from './join_button'
import { olderMomentProvider } from './older_moment'

/**
 * Page of an activity: a post with a topic and a time, which other users can join. A link may also open another post
 * here.
 */
export function VomoDynamicDetailPage({ id }: { id: number }) {
  const page = usePage()
  const moment = olderMomentProvider(id)
  const comment = async (text: string) => {
    if (!text) showToast(tr('Please enter'))
    const isSent = !!text && (await moment.comment(text))
    if (isSent) showToast(tr('Success'))
    return isSent
  }
  return (
    <DetailFrame moment={moment} hint="Please enter" onSend={comment} onGone={page.close}>
      {(moment, isMine) => (
        <Moment moment={moment} isMine={isMine} onJoin={() => olderMomentProvider(id).invalidate()} />
      )}
    </DetailFrame>
  )
}

interface Props {
  moment: DynamicListBeanModel
  isMine: boolean
  onJoin: () => void
}

function Moment({ moment, isMine, onJoin }: Props) {
  const { sendUser: author, label, context, topic, description, stime, etime, address, userBaseInfo: guests } = moment
  const isActivity = label === ACTIVITY
  return (
    <div className="flex flex-col gap-12">
      <div className="flex items-center gap-12">
        <AvatarButton user={author} size={50} />
        <span dir="auto" className="truncate font-semibold sp-16">
          {author?.nick}
        </span>
        <VomoGenderIcon gender={author?.gender} size={16} />
        <time className="ms-auto shrink-0 text-white/60 sp-12">{leftToRight(formatTimeString(moment.createTime))}</time>
      </div>
      {isActivity ? (
        <>
          {topic && (
            <h2 dir="auto" className="font-bold sp-20">
              {topic}
            </h2>
          )}
          {description && (
            <p dir="auto" className="whitespace-pre-wrap wrap-anywhere sp-14">
              {description}
            </p>
          )}
          <Fact icon="assets/images/time.png">{`${formatTimeString(stime)} - ${formatTimeString(etime)}`}</Fact>
          <Fact icon="assets/images/location.png">{address}</Fact>
          <div className="flex items-center justify-between gap-8 text-white/60 sp-13">
            <Guests guests={guests} most={12} />
            <JoinButton activity={moment} onDone={onJoin} />
          </div>
        </>
      ) : (
        context && (
          <p dir="auto" className="whitespace-pre-wrap wrap-anywhere sp-14">
            {context}
          </p>
        )
      )}
      {moment.material && <MomentPictures type={moment.type} material={moment.material} />}
      {!isActivity && (
        <div className="flex items-center justify-between gap-8">
          <Fact icon="assets/images/dynamic_icon_map.webp">{address}</Fact>
          {!isMine && (
            <VomoIconButton
              icon={moment.isCollect ? 'assets/images/like_pre.png' : 'assets/images/like_nol.png'}
              label={tr('Like')}
              aria-pressed={!!moment.isCollect}
              className="size-24"
              onClick={() => void olderMomentProvider(moment.id).toggleLike().catch(showFailure)}
            />
          )}
        </div>
      )}
      <h3 className="font-bold sp-16">{tr('All comments')}</h3>
      <ul>
        {moment.commentResps?.map((comment, i, { length }) => (
          <CommentRow key={length - i} index={i} comment={comment} />
        ))}
      </ul>
    </div>
  )
}

const Fact = ({ icon, children }: { icon: AssetImage; children: React.ReactNode }) => (
  <p className="flex min-w-0 items-center gap-6 text-white/80 sp-13">
    <AssetGenImage src={icon} className="size-16 shrink-0" />
    <span dir="auto" className="min-w-0">
      {children}
    </span>
  </p>
)
