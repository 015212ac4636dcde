import type { PrivatePhotoMsgModel } from '#/model/im/system_msg'
import { router } from '#/router/app_router'
import { MeEditPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { trName } from '#/utils/global_text_decoration'
import { MessageFooter, MessageTitle, SystemMessageCard } from './system_message_card'

interface Props {
  message: PrivatePhotoMsgModel
  timeText: string
}

/** Message about the review of a photo in the user's album. A tap opens the page to edit the profile. */
export function VomoPrivatePhotoMessageWidget({ message, timeText }: Props) {
  const edit = () => {
    void myUserInfoProvider().syncMyUserInfo()
    void router.push(MeEditPageRoute())
  }
  return (
    <SystemMessageCard timeText={timeText} onTap={edit}>
      <MessageTitle>{trName(message.titleMap)}</MessageTitle>
      <MessageFooter>{trName(message.textMap)}</MessageFooter>
    </SystemMessageCard>
  )
}
