import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { JRefreshHeader } from './listview_refresh_header'
import { PullScroller } from './pull_scroller'

interface Props {
  /** Reloads the content. Without it, a pull only shows the animation for two seconds. */
  onRefresh?: () => Promise<unknown>
  /** Height of the area for the loading animation, in units of 1/375 of the screen's width. */
  headerHeight?: number
  /** Classes that lay out the content. */
  className?: string
  children: ReactNode
}

/** Scrolling page that the user pulls down to reload it. */
export const VomoRefresh = ({ onRefresh = () => wait(2000), headerHeight = 48, className, children }: Props) => (
  <PullScroller
    edge="top"
    run={onRefresh}
    label={tr('refresh')}
    distance={(scroller) => 2 * headerHeight * Number.parseFloat(getComputedStyle(scroller).getPropertyValue('--w'))}
    limit={1.5}
    travel={`calc(${headerHeight} * var(--w))`}
    indicator={() => <JRefreshHeader />}
    className={className}
  >
    {children}
  </PullScroller>
)
