import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { chooseAbove } from '#/widgets/dialogs/choose_above'
import { VomoActionPopup } from '#/widgets/dialogs/vomo_action_popup'
import { VomoActionSheetDialog } from '#/widgets/dialogs/vomo_action_sheet_dialog'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { VomoGeneralSheetDialog } from '#/widgets/dialogs/vomo_general_sheet_dialog'
import { VomoSlidingUpWidget } from '#/widgets/dialogs/vomo_sliding_up_widget'
import { buttons } from '../buttons'
import type { Examples } from '../gallery'

const items = () => [tr('Camera'), tr('Album'), tr('You want to enter this room?')]
const lines = [...Array(30).keys()].map((i) => <p key={i}>{i}</p>)

export default {
  Choices: buttons({
    general: () => VomoGeneralSheetDialog.show(items(), items(), (_, close) => close()),
    actions: () => VomoActionSheetDialog.show(items().map((title) => ({ title, action: (close) => close() }))),
    popup: () =>
      overlay.show((close) => <VomoActionPopup items={items()} onTap={() => close()} />, { alignment: 'bottom' }),
    menu: () =>
      chooseAbove(
        document.activeElement,
        [1, 8, 18].map((count) => [count, count]),
        { label: tr('Gifts') },
      ),
  }),
  Panels: buttons({
    titled: () =>
      VomoBottomSheetDialog.show(<input placeholder={tr('Nick name')} className="m-24" />, tr('Nick name'), 'h-180'),
    float: () => VomoBottomFloatDialog.show(lines, 'h-660', { title: tr('History Party') }),
    bare: () => VomoBottomFloatDialog.show(lines, 'h-[60cqh]', { showTitleBar: false }),
    sliding: () =>
      overlay.show(
        (close) => (
          <VomoSlidingUpWidget
            className="flex h-572 flex-col rounded-t-w-24 bg-panel p-24 text-white"
            onPanelClosed={close}
          >
            {tr('Pull to fetch more')}
            <div className="mt-24 overflow-y-auto bg-white/10">{lines}</div>
          </VomoSlidingUpWidget>
        ),
        { alignment: 'bottom' },
      ),
  }),
} satisfies Examples
