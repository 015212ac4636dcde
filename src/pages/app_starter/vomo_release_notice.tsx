import { overlay } from '#/overlay/overlay'
import { isNative } from '#/platform/native'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'
import { shareInFlight } from '#/utils/async_tasks'
import { tr } from '#/utils/translate'
import { CODE_FAILED, wait } from '#/utils/wait'

/** After a reload, the window doesn't reload itself again for 10 minutes (in milliseconds), to prevent a loop. */
const PAUSE = 600_000

/** True if a newer release has replaced code files that this window needs, and the window couldn't reload at once. */
const isOutdated = new Notifier(false)

/**
 * Checks whether the server's current `index.html` has other scripts than this window. Returns false for a page of
 * somebody else, for example the login page of a public Wi-Fi.
 */
export async function hasNewRelease(): Promise<boolean> {
  const response = await fetch('/', { cache: 'no-store' })
  const page = await response.text()
  const scripts = [...document.querySelectorAll('script[type=module][src]')]
  return page.includes('/code/') && scripts.some((script) => !page.includes(script.getAttribute('src')!))
}

/** True while a reload would disturb the user: they are in a room, have a dialog open, or are writing. */
const isBusy = () =>
  Boolean(roomManagerProvider().currentRoomID) ||
  overlay.isShowing() ||
  document.querySelector('input:focus, textarea:focus, textarea:not(:placeholder-shown)') !== null

function wasReloaded(): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return visit?.type === 'reload' && performance.now() < PAUSE
}

const followRelease = shareInFlight(async () => {
  if (!(await hasNewRelease().catch(() => false))) return
  while (isBusy() || wasReloaded()) {
    isOutdated.state = true
    await wait(1000)
  }
  location.reload()
})
if (!isNative) addEventListener(CODE_FAILED, () => followRelease(''))

/**
 * Button to reload an outdated window. The window also reloads by itself once the user isn't busy, but not within 10
 * minutes after the last reload.
 */
export function VomoReleaseNotice() {
  return useWatch(isOutdated) ? (
    <div className="pointer-events-none absolute inset-x-0 top-0 flex justify-center pt-safe">
      <button
        className="pointer-events-auto relative mt-1 rounded-full bg-linear-to-r from-main-deep to-main-primary px-12 py-2 font-medium leading-none text-white shadow-lg sp-11 after:absolute after:-inset-8"
        onClick={() => location.reload()}
      >
        {tr('Reload for the new version')}
      </button>
    </div>
  ) : null
}
