import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { ReportPageRoute } from '#/router/routes'
import { ask } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { updateBlack } from '#/services/state_manager/people/block'
import { tr } from '#/utils/translate'
import { VomoActionPopup } from '#/widgets/dialogs/vomo_action_popup'

const USER = 2

/** Opens a menu to report, block or unblock a user. */
export async function showUserMenu(uid: number): Promise<void> {
  const isBlack = await ask(UserApi.getUserIsBlack(uid))
  if (isBlack === undefined) return
  const choice = await overlay.show<number>(
    (close) => <VomoActionPopup items={[tr('Report'), isBlack ? tr('UnBlock') : tr('Block')]} onTap={close} />,
    { alignment: 'bottom', label: tr('More') },
  )
  if (choice === 0) void router.push(ReportPageRoute({ targetId: uid, reportType: USER }))
  if (choice === 1) void updateBlack(uid, !isBlack)
}
