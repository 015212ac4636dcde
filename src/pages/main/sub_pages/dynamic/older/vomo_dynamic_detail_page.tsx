import { useState } from 'react'
import { formatTimeString } from '#/extension/ex_date'
import type { AssetImage } from '#/gen/assets'
import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { CommentRow } from '#/pages/main/sub_pages/dynamic/detail/comment_row'
import { DetailFrame } from '#/pages/main/sub_pages/dynamic/detail/detail_frame'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { PhotoPreviewPageRoute, VideoPreviewPageRoute } from '#/router/routes'
import { openUser } from '#/utils/links/open_user'
import { tellFailure } from '#/utils/report_failure'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { showToast } from '#/widgets/vomo_toast'
import { Guests } from './guests'
import { JoinButton } from './join_button'
import { olderMomentProvider } from './older_moment'

/** A post of the older home, mostly an activity that one can join. Closes with true when something has changed. */
export function VomoDynamicDetailPage({ id }: { id: number }) {
  const page = usePage()
  const [isChanged, setChanged] = useState(false)
  const moment = olderMomentProvider(id)
  const comment = async (text: string) => {
    if (!text) showToast(tr('Please enter'))
    const isSent = !!text && (await moment.comment(text))
    if (isSent) showToast(tr('Success'))
    return isSent
  }
  const join = () => {
    setChanged(true)
    moment.invalidate()
  }
  return (
    <DetailFrame
      moment={moment}
      hint="Please enter"
      onSend={comment}
      onBack={() => page.close(isChanged)}
      onGone={() => page.close(true)}
    >
      {(moment, isMine) => <Moment moment={moment} isMine={isMine} onJoin={join} />}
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
        <VomoAvatarWidget
          avatar={author?.avatar}
          gender={author?.gender}
          size={50}
          alt={author?.nick ?? ''}
          onTap={() => author && void openUser(author.uid)}
        />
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
      {moment.material && <Media type={moment.type} material={moment.material} />}
      {!isActivity && (
        <div className="flex items-center justify-between gap-8">
          <Fact icon="assets/images/dynamic_icon_map.webp">{address}</Fact>
          {!isMine && (
            <VomoIconButton
              icon={moment.isCollect ? 'assets/images/like_pre.png' : 'assets/images/like_nol.png'}
              label={tr('Like')}
              aria-pressed={!!moment.isCollect}
              className="size-24"
              onClick={() => void olderMomentProvider(moment.id).toggleLike().catch(tellFailure)}
            />
          )}
        </div>
      )}
      <h3 className="font-bold sp-16">{tr('All comments')}</h3>
      <ul>
        {moment.commentResps?.map((comment, i, { length }) => (
          <CommentRow key={length - i} comment={comment} />
        ))}
      </ul>
    </div>
  )
}

const Fact = ({ icon, children }: { icon: AssetImage; children: React.ReactNode }) => (
  <p className="flex min-w-0 items-center gap-6 text-white/80 sp-13">
    <AssetGenImage src={icon} className="size-16 shrink-0" />
    <bdi>{children}</bdi>
  </p>
)

/** One beside the other, up to three in a row. */
function Media({ type, material }: { type: number | null; material: string }) {
  const addresses = material.split(',')
  const columns = Math.min(addresses.length, 3)
  const open = (initialIndex: number) =>
    router.push(
      type === MomentType.video
        ? VideoPreviewPageRoute({ videoUrl: material })
        : PhotoPreviewPageRoute({ initialIndex, imageUrls: addresses }),
    )
  return (
    <div className="grid gap-6" style={{ gridTemplateColumns: `repeat(${columns}, 1fr)` }}>
      {addresses.map((address, i) => (
        <button
          key={i}
          aria-label={tr(type === MomentType.video ? 'Film' : 'Picture')}
          className="aspect-square overflow-clip rounded-w-10"
          onClick={() => open(i)}
        >
          <MomentCover moment={{ type, material: address }} size={343 / columns} play="size-62" />
        </button>
      ))}
    </div>
  )
}
