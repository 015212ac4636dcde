import { tr } from '#/utils/translate'
import { VomoBottomSheetDialog } from '#/widgets/dialogs/vomo_bottom_sheet_dialog'
import { nameOf, PartyCountryItem, type Tab } from './party_country_item'

/**
 * Shows all tabs of the room list in a grid. Returns the index of the chosen tab, or undefined if the user chooses
 * none.
 */
export const showCountrySelector = (tabs: readonly Tab[], index: number) =>
  VomoBottomSheetDialog.show<number>(
    (close) => (
      <div className="grid grid-cols-3 gap-x-8 gap-y-13 px-16 py-8">
        {tabs.map((tab, i) => (
          <button
            key={nameOf(tab)}
            aria-pressed={i === index}
            className="flex h-44 items-center justify-center gap-3 rounded-w-12 bg-white/10 px-2 sp-12 aria-pressed:bg-main-primary/30"
            onClick={() => close(i)}
          >
            <PartyCountryItem tab={tab} flag="h-12 w-18 rounded-w-4" />
          </button>
        ))}
      </div>
    ),
    tr('Countries'),
    'h-[60cqh]',
    { useAnimation: false },
  )
