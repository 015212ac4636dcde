import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { isGivingProvider, isWatchingProvider } from '#/services/room_manager/gift/is_giving'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { keyboardVisibleStateProvider } from '#/services/state_manager/phone/keyboard_visible_state'
import { MINUTE } from './time'

/** Milliseconds that the user has for himself after whatever he did, and on each page that he opens. */
const REST = 1000
/** Milliseconds after which films disturb nobody's turn: some rooms always have one. */
const PATIENCE = MINUTE

/**
 * The turn of a pop-up that nobody waits for: the user neither gives gifts nor sees their films, doesn't type, has no
 * dialog open, and has seen his page for a while. What belongs to one page names its path. Show it at once, since the next
 * in turn looks for it. The turn of a user who signs out never comes.
 */
export const whenFree = (path?: string): Promise<void> =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    let isPatient = true
    const isBusy = () =>
      isGivingProvider().state ||
      (isPatient && isWatchingProvider().state) ||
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
      clearTimeout(patience)
      for (const end of ends) end()
    }
    const ends = [
      ...[isGivingProvider(), isWatchingProvider(), keyboardVisibleStateProvider(), overlay].map((source) =>
        source.listen(look),
      ),
      router.listen(() => {
        disturb()
        look()
      }),
      authenticationIsLoginProvider().listen((isLogin) => isLogin || stop()),
    ]
    const patience = setTimeout(() => {
      isPatient = false
      look()
    }, PATIENCE)
    look()
  })
