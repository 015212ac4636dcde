import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { keyboardVisibleStateProvider } from '#/services/state_manager/phone/keyboard_visible_state'

/** Milliseconds that the user has for himself after whatever he did, and on each page that he opens. */
const REST = 1000

/**
 * The turn of a pop-up that nobody waits for: the user neither gives gifts nor types, has no dialog open, and has seen his
 * page for a while. What belongs to one page names its path. Show it at once, since the next in turn looks for it. The turn
 * of a user who signs out never comes.
 */
export const whenFree = (path?: string): Promise<void> =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const isBusy = () =>
      isGivingProvider().state ||
      keyboardVisibleStateProvider().state ||
      overlay.isShowing() ||
      (path !== undefined && router.pages.at(-1)?.route?.path !== path)
    const disturb = () => {
      clearTimeout(timer)
      timer = undefined
    }
    const look = () => {
      if (isBusy()) disturb()
      else
        timer ??= setTimeout(() => {
          stop()
          resolve()
        }, REST)
    }
    const stop = () => {
      disturb()
      for (const end of ends) end()
    }
    const ends = [
      ...[isGivingProvider(), keyboardVisibleStateProvider(), overlay].map((source) => source.listen(look)),
      router.listen(() => {
        disturb()
        look()
      }),
      authenticationIsLoginProvider().listen((isLogin) => isLogin || stop()),
    ]
    look()
  })
