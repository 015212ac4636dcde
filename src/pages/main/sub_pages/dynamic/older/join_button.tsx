import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { act } from '#/services/actions'
import { DynamicApi } from '#/services/api/dynamic_api'
import { isMe } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'

interface Props {
  activity: DynamicListBeanModel
  onDone: () => void
}

/** Button with which the user joins or leaves an activity. Renders nothing for their own activities. */
export function JoinButton({ activity: { id, uid, isCollect }, onDone }: Props) {
  if (isMe(uid)) return null
  const change = async () => {
    const done = tr(isCollect ? 'Cancellation successfully' : 'Registration was successful.')
    if (await act(`join ${id}`, [id, !isCollect], DynamicApi.invitationSignUp2, { done })) onDone()
  }
  return (
    <VomoIconButton
      icon={isCollect ? 'assets/images/ac_joined.png' : 'assets/images/ac_unjoin.png'}
      label={tr(isCollect ? 'Cancel' : 'Join')}
      className="h-24 w-54"
      onClick={change}
    />
  )
}
