import { isEffectPlayingProvider } from '#/overlay/is_effect_playing'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { keyboardVisibleStateProvider } from '#/services/state_manager/phone/keyboard_visible_state'
import { watchWindowVisibility } from '#/state/visibility'
import { MINUTE } from './time'

/**
 * Milliseconds without dialogs, typing or effects that must pass before a pop-up opens. Opening a page restarts them.
 */
const REST = 1000
/** Milliseconds after which a pop-up no longer waits for full-screen effects to end. In some rooms, they never stop. */
const MAX_WAIT = MINUTE

/**
 * Resolves when an unrequested pop-up may open: after a second without other dialogs, typing, full-screen effects or
 * gift-giving. With `path`, that page must be on top. Open the pop-up without another `await` in between, otherwise the
 * next waiting one opens, too. Never resolves after a sign-out.
 */
export const whenUserIsFree = (path?: string): Promise<void> =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    let isPatient = true
    const isBusy = () =>
      document.hidden ||
      isGivingProvider().state ||
      (isPatient && isEffectPlayingProvider().state) ||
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
      clearTimeout(timeout)
      for (const end of ends) end()
    }
    const ends = [
      watchWindowVisibility(look),
      ...[isGivingProvider(), isEffectPlayingProvider(), keyboardVisibleStateProvider(), overlay].map((source) =>
        source.listen(look),
      ),
      router.listen(() => {
        disturb()
        look()
      }),
      authenticationIsLoginProvider().listen((isLogin) => isLogin || stop()),
    ]
    const timeout = setTimeout(() => {
      isPatient = false
      look()
    }, MAX_WAIT)
    look()
  })
