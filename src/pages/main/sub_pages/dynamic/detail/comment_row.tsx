import { formatTimeString } from '#/extension/ex_date'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { LazyRow } from '#/widgets/list_view/lazy_row'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'

interface Props {
  /** Place among the comments, from 0. */
  index: number
  comment: {
    readonly userBaseInfoDTO: BaseUserInfo | null
    readonly comment: string | null
    readonly time: string | null
  }
}

/** A comment on a post, with its author and time. */
export const CommentRow = ({ index, comment: { userBaseInfoDTO: user, comment, time } }: Props) => (
  <LazyRow index={index} className="min-h-51">
    <div className="flex gap-8 pb-16">
      <AvatarButton user={user} size={35} />
      <div className="min-w-0 grow">
        <p className="flex items-baseline justify-between gap-8">
          <span dir="auto" className="truncate sp-14">
            {user?.nick}
          </span>
          <time dir="ltr" className="shrink-0 text-white/60 sp-12">
            {formatTimeString(time)}
          </time>
        </p>
        <VomoUserTagsWidget user={user} />
        <p dir="auto" className="wrap-anywhere whitespace-pre-wrap pt-4 text-white/80 sp-14">
          {comment}
        </p>
      </div>
    </div>
  </LazyRow>
)
