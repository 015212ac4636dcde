/*
 * Wraps its children in a `PullScroller` set to the bottom edge. An arrow and a hint rise from
 * below with the content, as both are shifted by `--pull` times `--travel`. In a scroller 600
 * pixels high, the finger must move 200 to start the action; the spinner then replaces the arrow
 * until the action settles.
 */
import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { VomoSpinner } from '#/widgets/vomo_spinner'
import { PullScroller } from './pull_scroller'

interface Props {
  /**
   * Called half a second after the release. `PullScroller` reports a rejection, so callers needn't
   * catch it.
   */
  fetchAction: () => Promise<unknown>
  className?: string
  children: ReactNode
}

/** Scrolling page that the user pulls up at its end to load more. */
export const VomoFetchMoreIndicator = ({ fetchAction, className, children }: Props) => (
  <PullScroller
    edge="bottom"
    run={() => wait(500).then(fetchAction)}
    label={tr('Pull to fetch more')}
    distance={(scroller) => scroller.clientHeight / 3}
    limit={1.25}
    travel="-112.5px"
    className={className}
    indicator={(isRunning) => (
      <div className="absolute inset-x-0 top-full flex h-[150px] translate-y-[calc(var(--pull,0)*var(--travel))] flex-col items-center gap-[8px] pt-[30px] text-main-primary transition-[translate] duration-(--settle)">
        {isRunning ? (
          <VomoSpinner className="size-16" />
        ) : (
          <svg aria-hidden viewBox="0 0 24 24" className="size-[24px] fill-none stroke-2 stroke-current">
            <path d="M12 20V4m-7 7 7-7 7 7" />
          </svg>
        )}
        {isRunning ? tr('Fetching...') : tr('Pull to fetch more')}
      </div>
    )}
  >
    {children}
  </PullScroller>
)
