import { overlay } from '#/overlay/overlay'
import { ChoiceSheet } from './choice_sheet'
import { VomoDialogIcon } from './vomo_dialog_icon'

const look = {
  sheet: 'rounded-t-w-16 bg-white text-black/90',
  items: 'divide-y-[0.5px] divide-black/5',
  row: 'h-55 active:bg-black/5',
  band: 'bg-main-gray',
  cancel: 'text-black/60',
}

/** Light sheet with a list of texts to choose from. */
export const VomoGeneralSheetDialog = {
  /**
   * `onTap` gets the value that belongs to the chosen text, or the text's index if `values` is empty. The sheet stays
   * open until `onTap` calls `close` or the user cancels.
   */
  show: <T,>(items: readonly string[], values: readonly T[], onTap: (value: T, close: () => void) => void) =>
    overlay.show(
      (close) => (
        <ChoiceSheet
          items={items}
          head={<VomoDialogIcon className="mt-8 mb-4 w-32 bg-black/10" />}
          look={look}
          onTap={(i) => (i < 0 ? close() : onTap(values.length ? values[i]! : (i as T), close))}
        />
      ),
      { alignment: 'bottom', label: items.join(', ') },
    ),
}
