import { overlay } from '#/overlay/overlay'
import { ChoiceSheet } from './choice_sheet'
import { VomoDialogIcon } from './vomo_dialog_icon'

export interface ActionSheetItemModel {
  title: string
  /** Runs on a tap. The sheet stays open until this calls `close`. */
  action: (close: () => void) => void
}

const look = {
  sheet: 'rounded-t-w-24 bg-white text-black',
  items: 'divide-y-[0.5px] divide-black/5',
  row: 'h-56 active:bg-black/5',
  band: 'bg-widget-background',
  cancel: 'text-black/60',
}

/**
 * Light sheet with a list of actions. "Cancel" closes it and then calls `onCancel`; a tap beside the sheet only closes
 * it.
 */
export const VomoActionSheetDialog = {
  show: (items: readonly ActionSheetItemModel[], { onCancel }: { onCancel?: () => void } = {}) =>
    overlay.show(
      (close) => (
        <ChoiceSheet
          items={items.map(({ title }) => title)}
          head={<VomoDialogIcon className="mt-8 mb-5 w-32 bg-black/10" />}
          look={look}
          onTap={(i) => {
            if (i >= 0) return items[i]!.action(close)
            close()
            onCancel?.()
          }}
        />
      ),
      { alignment: 'bottom', label: items.map(({ title }) => title).join(', ') },
    ),
}
