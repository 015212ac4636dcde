import { type InvitationNoticeMsgModel, InvitationNoticeMsgType } from '#/model/im/system_msg'
import { router } from '#/router/app_router'
import { NewDynamicDetailPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  message: InvitationNoticeMsgModel
  timeText: string
}

/**
 * Message that another user has commented on a post, replied to it, liked it, or mentioned the signed-in user in it. A
 * tap opens the post.
 */
export function VomoInteractionMsgWidget({ message, timeText }: Props) {
  const { userBaseInfoDTO: user, type, interactionId } = message
  return (
    <button
      className="mx-16 flex gap-12 border-white/10 border-b py-12 text-start"
      onClick={() => router.push(NewDynamicDetailPageRoute({ id: interactionId }))}
    >
      <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={40} />
      <span className="flex min-w-0 grow flex-col items-start gap-4">
        <span dir="auto" className="max-w-full truncate font-medium text-white sp-14">
          {user.nick}
        </span>
        <span className="text-[#bcbcbc] sp-12">{message.action}</span>
        {type === InvitationNoticeMsgType.reply && (
          <span className="flex items-center gap-4 rounded-w-8 bg-white/10 px-8 py-4 text-white/80 sp-12">
            {tr("New what's up.")}
            <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-12" matchTextDirection />
          </span>
        )}
        <span dir="ltr" className="text-white/60 sp-11">
          {timeText}
        </span>
      </span>
    </button>
  )
}
