import { overlay } from '../overlay/overlay'
import { isGivingProvider } from '../services/room_manager/gift_panel/is_giving'
import { keyboardVisibleStateProvider } from '../services/state_manager/keyboard_visible_state'

/** Settles when the user neither gives gifts nor types, and has no dialog open: the turn of a pop-up that nobody waits for. */
export const whenFree = (): Promise<void> =>
  new Promise((resolve) => {
    const business = [isGivingProvider(), keyboardVisibleStateProvider(), overlay]
    const look = () => {
      if (isGivingProvider().state || keyboardVisibleStateProvider().state || overlay.isShowing()) return
      for (const end of ends) end()
      resolve()
    }
    const ends = business.map((source) => source.listen(look))
    look()
  })
