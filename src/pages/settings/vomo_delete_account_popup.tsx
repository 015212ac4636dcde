import { AuthenticationController } from '#/services/state_manager/authentication_controller'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { VomoDialogConfirmButton } from '#/widgets/dialogs/vomo_dialog_confirm_button'
import { VomoDefaultSubtitle, VomoDefaultTitle, VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { useCountdown } from '#/widgets/use_countdown'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'

/** Asks for confirmation before the account is deleted. The button to confirm is disabled for 10 seconds. */
export const VomoDeleteAccountPopup = {
  async show(): Promise<void> {
    const user = myUserInfoProvider().value?.userBaseInfo
    const shown = VomoGeneralDialog.show<boolean>({
      title: (
        <>
          <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} size={88} />
          <VomoUserIdWidget id={user?.userNo} className="mt-8 text-white/60 sp-12" />
          <VomoDefaultTitle className="pt-16 pb-12">
            {tr('After the account is cancelled, it cannot be restored, please confirm carefully?')}
          </VomoDefaultTitle>
        </>
      ),
      subtitle: (
        <VomoDefaultSubtitle className="pb-24">
          {tr(
            'After logging out of your account, if you log in again after 72 hours, your account will be automatically restored.',
          )}
        </VomoDefaultSubtitle>
      ),
      buttonAxis: 'vertical',
      clickMaskDismiss: true,
      confirmWidget: <DeleteButton onTap={() => shown.close(true)} />,
    })
    if (await shown) void AuthenticationController.logoff()
  },
}

function DeleteButton({ onTap }: { onTap: () => void }) {
  const { left } = useCountdown(10)
  return (
    <VomoDialogConfirmButton
      className="w-247 bg-tips-warn font-medium text-white sp-16 disabled:opacity-60"
      disabled={left > 0}
      onClick={onTap}
    >
      {tr('Delete Account')}
      {left > 0 && `(${left})`}
    </VomoDialogConfirmButton>
  )
}
