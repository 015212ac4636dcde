import { isEffectPlayingProvider } from '#/overlay/is_effect_playing'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { isGivingProvider } from '#/services/room_manager/gift/is_giving'
import { authenticationIsLoginProvider } from '#/services/state_manager/authentication_state'
import { keyboardVisibleStateProvider } from '#/services/state_manager/phone/keyboard_visible_state'
import { watchWindowVisibility } from '#/state/visibility'
import { MINUTE } from './time'

/** Milliseconds without any activity that must pass before a pop-up may open. Opening a page counts as activity. */
const REST = 1000
/** Milliseconds after which a pop-up no longer waits for films to end. In some rooms, one film follows the other. */
const MAX_WAIT = MINUTE

/**
 * Waits until the user has time for a pop-up that they haven't asked for: they see the window, aren't giving gifts,
 * watching a film or typing, have no dialog open, and have seen the page for a second. A pop-up that belongs to one
 * page passes its path. Open the pop-up right after the `await` of this, without another `await` between them.
 * Otherwise the next pop-up in the queue opens, too. Never resolves once the user has signed out.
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
      clearTimeout(patience)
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
    const patience = setTimeout(() => {
      isPatient = false
      look()
    }, MAX_WAIT)
    look()
  })
