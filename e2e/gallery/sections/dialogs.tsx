import { BaseUserInfo } from '#/model/me/base_user_info'
import { overlay } from '#/overlay/overlay'
import { askKeepOrExit } from '#/pages/room/voice_room/vomo_room_exit_dialog'
import { showKickoutRoom } from '#/pages/room/voice_room/widgets/vomo_kick_out_dialog'
import { showVomoNetworkDialog } from '#/services/room_manager/dialogs/vomo_network_dialog'
import { askRoomPassword } from '#/services/room_manager/dialogs/vomo_voice_room_pwd_dialog'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { CoinSellerCard } from '#/widgets/gift_panel/coin_seller_card'
import { showBottomToast, showCenterToast, showToast } from '#/widgets/vomo_toast'
import { buttons } from '../buttons'
import type { Examples } from '../gallery'

const headline = () => tr('You want to enter this room?')
const long = () =>
  tr('After your log is uploaded, we will process it as possible. Your feedback is extremely helpful to us.Thank you!')

const seller = BaseUserInfo.fromJson({
  uid: 1,
  userNo: 71003,
  nick: 'Chloe',
  gender: 2,
  countryCode: 'EG',
  coin: 1_234_567,
})

export default {
  VomoGeneralDialog: buttons({
    question: () => VomoGeneralDialog.ask({ headline: headline() }),
    'headline and text': () => VomoGeneralDialog.ask({ headline: tr('Turn off PK'), desc: long() }),
    text: () => VomoGeneralDialog.ask({ desc: headline(), cancel: '' }),
    vertical: () => VomoGeneralDialog.ask({ headline: headline(), buttonAxis: 'vertical' }),
  }),
  VomoMessagePopUp: buttons({
    none: () => VomoMessagePopUp.show(tr('Tips'), 'none', { clickMaskDismiss: true }),
    one: () => VomoMessagePopUp.show(tr('Tips'), 'one', { message: long(), showCloseButton: true }),
    row: () => VomoMessagePopUp.show(tr('Are you sure you want to Unfollow?'), 'row'),
    'longer than the screen': () => VomoMessagePopUp.show(tr('Tips'), 'row', { message: long().repeat(12) }),
    column: () => VomoMessagePopUp.show(tr('Tips'), 'column', { message: long() }),
  }),
  'Dialogs of the room': buttons({
    'kick out': () => showKickoutRoom(async () => true),
    'no voice': () =>
      showVomoNetworkDialog(
        () => showCenterToast('left'),
        () => showCenterToast('tried again'),
      ),
    'way out': askKeepOrExit,
    password: () => askRoomPassword(async (password) => password === '1234'),
    'coin seller': () => overlay.show((close) => <CoinSellerCard seller={seller} close={close} />),
  }),
  Toasts: buttons({
    centre: () => showCenterToast(tr('Success')),
    plain: () => showToast(long()),
    bubble: () => showToast(long(), { alignment: 'bottom' }),
    bottom: () => showBottomToast(tr('Press again to exit')),
  }),
  VomoLoadingWidget: buttons({ loading: () => overlay.loadingWhile(new Promise(() => {})) }),
} satisfies Examples
