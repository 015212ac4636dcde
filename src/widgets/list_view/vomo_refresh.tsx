import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { JRefreshHeader } from './listview_refresh_header'
import { PullScroller } from './pull_scroller'

interface Props {
  /** Without one, a pull only shows the animation. */
  onRefresh?: () => Promise<unknown>
  /** Room for the animation while it loads. */
  headerHeight?: number
  /** Lays out the content. */
  className?: string
  children: ReactNode
}

/** A scrolling page that is pulled down to load anew. */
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
