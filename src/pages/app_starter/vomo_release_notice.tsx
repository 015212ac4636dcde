import { overlay } from '#/overlay/overlay'
import { isNative } from '#/platform/native'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { Notifier } from '#/state/notifier'
import { useWatch } from '#/state/use_state_object'
import { shareInFlight } from '#/utils/async_tasks'
import { tr } from '#/utils/translate'
import { CODE_FAILED, wait } from '#/utils/wait'

/** Milliseconds after a reload in which the window doesn't reload itself again, in case the first one didn't help. */
const PAUSE = 600_000

/** Whether the server has a newer release, without the code that this window still needs. */
const isOutdated = new Notifier(false)

/** Whether the server's page names other scripts than the one in this window. A page of somebody else doesn't count. */
async function hasNewRelease(): Promise<boolean> {
  const response = await fetch('/', { cache: 'no-store' })
  const page = await response.text()
  const scripts = [...document.querySelectorAll('script[type=module][src]')]
  return page.includes('/code/') && scripts.some((script) => !page.includes(script.getAttribute('src')!))
}

/** Whether a reload would cost the user a seat, a dialog or a text. */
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

/** Offers to reload a window whose release is gone. It reloads by itself as soon as that disturbs nobody. */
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
