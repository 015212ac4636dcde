import { formatTimeString } from '#/extension/ex_date'
import type { DynamicDetailModel, Reply } from '#/model/dynamic/dynamic_detail'
import { MomentType, openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { MomentMedia } from '#/pages/main/sub_pages/dynamic/moment_media'
import { MomentPictures } from '#/pages/main/sub_pages/dynamic/moment_pictures'
import { changeFollow } from '#/pages/main/sub_pages/me/follow/change_follow'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { DynamicCameraPageRoute } from '#/router/routes'
import { isFollowed } from '#/services/state_manager/people/follow'
import { openUser } from '#/utils/links/open_user'
import { showFailure } from '#/utils/report_failure'
import { leftToRight, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { tap } from '#/widgets/tap'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { CommentRow } from './comment_row'
import { DetailFrame } from './detail_frame'
import { vomoDynamicDetailControllerProvider } from './vomo_dynamic_detail_controller'

/** Page of a post with its comments. The author also sees who has replied with a post of their own. */
export function NewVomoDynamicDetailPage({ id }: { id: number }) {
  const page = usePage()
  const moment = vomoDynamicDetailControllerProvider(id)
  return (
    <DetailFrame
      moment={moment}
      hint="Say hi"
      onSend={async (text) => !!text.trim() && moment.invitationComment(text)}
      onGone={page.close}
    >
      {(moment, isMine) => <Moment moment={moment} isMine={isMine} />}
    </DetailFrame>
  )
}

function Moment({ moment, isMine }: { moment: DynamicDetailModel; isMine: boolean }) {
  const { sendUser: author, commentResps: comments, reply: replies } = moment
  return (
    <>
      <div className="flex items-center gap-12 pb-12">
        <AvatarButton user={author} size={50} />
        <div className="flex min-w-0 grow flex-col gap-4">
          <span dir="auto" className="truncate font-semibold sp-16">
            {author.nick}
          </span>
          <VomoUserTagsWidget user={author} />
        </div>
        {!isMine && <FollowButton author={author} />}
      </div>
      {moment.context && (
        <p dir="auto" className="whitespace-pre-wrap wrap-anywhere pb-12 sp-14">
          {moment.context}
        </p>
      )}
      {moment.type === MomentType.picture && moment.material.includes(',') ? (
        <MomentPictures type={moment.type} material={moment.material} />
      ) : (
        <MomentMedia type={moment.type} material={moment.material} />
      )}
      {moment.address && (
        <p className="flex items-center gap-5 pt-12 text-white/60 sp-14">
          <AssetGenImage src="assets/images/dynamic_icon_map.webp" className="w-20 shrink-0" isTinted />
          <span dir="auto" className="line-clamp-5">
            {moment.address}
          </span>
        </p>
      )}
      <Facts moment={moment} />
      {isMine && !!replies?.length && <Replies replies={replies} />}
      {moment.isReply === false && (
        <button
          className="mb-16 flex w-full shrink-0 items-center justify-between gap-8 rounded-full bg-white/10 px-16 py-8 text-start sp-14"
          onClick={() => router.push(DynamicCameraPageRoute({ invitationId: moment.id }))}
        >
          {tr("@Me What's your up? Share to me!")}
          <AssetGenImage src="assets/images/camera.webp" className="w-24 shrink-0" />
        </button>
      )}
      <ul>
        {comments?.map((comment, i) => (
          <CommentRow key={comments.length - i} index={i} comment={comment} />
        ))}
      </ul>
    </>
  )
}

/**
 * Time of a post, and its numbers of views, likes and comments. A tap on the likes adds or removes the user's own like.
 */
function Facts({
  moment: { id, createTime, browseNum, likeNum, isLike, commentResps },
}: {
  moment: DynamicDetailModel
}) {
  const like = () => vomoDynamicDetailControllerProvider(id).invitationIsLike(!isLike)
  const fact = 'flex items-center gap-4 tabular-nums'
  return (
    <div className="flex items-center gap-16 py-12 text-white/60 sp-13">
      <time className="me-auto">{leftToRight(formatTimeString(createTime))}</time>
      <span className={fact}>
        <AssetGenImage src="assets/images/dynamic_eye.webp" className="w-15" />
        {browseNum ?? 0}
      </span>
      <button
        aria-label={`${tr('Like')} ${likeNum ?? 0}`}
        aria-pressed={!!isLike}
        className={`reach ${fact}`}
        onClick={() => void like().catch(showFailure)}
      >
        <AssetGenImage
          src={isLike ? 'assets/images/dynamic_like.webp' : 'assets/images/dynamic_unlike.webp'}
          className="w-15"
        />
        {likeNum ?? 0}
      </button>
      <span className={fact}>
        <AssetGenImage src="assets/images/dynamic_comment.webp" className="w-15" />
        {commentResps?.length ?? 0}
      </span>
    </div>
  )
}

const FollowButton = ({ author }: { author: DynamicDetailModel['sendUser'] }) => (
  <button
    className={`reach h-32 min-w-76 shrink-0 rounded-w-16 px-8 font-medium sp-12 ${isFollowed(author) ? 'bg-[#33201e] text-white' : 'bg-widget-background text-black/90'}`}
    onClick={() => changeFollow(author)}
  >
    {tr(isFollowed(author) ? 'Unfollow' : 'Follow')}
  </button>
)

/**
 * Users who have replied to a post with a post of their own. A tap opens the reply. Only the author of the original
 * post sees this list.
 */
const Replies = ({ replies }: { replies: readonly Reply[] }) => (
  <ul className="flex shrink-0 gap-10 overflow-x-auto pb-16">
    {replies.map(({ invitationId: id, uid, avatar, nick }) => (
      <li key={id} className="w-49 shrink-0 text-center text-white/60 sp-13" {...tap(() => void openMoment({ id }))}>
        <VomoAvatarWidget avatar={avatar} size={49} alt={nick} onTap={() => void openUser(uid)} />
        <span dir="auto" className="block truncate pt-4">
          {nick}
        </span>
      </li>
    ))}
  </ul>
)
