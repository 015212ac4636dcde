import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'

interface Props {
  /** Classes that lay out the placeholders like the items of the list: `grid grid-cols-2 gap-12 px-16`. */
  className?: string | undefined
  /**
   * Classes for size and corners of a placeholder: `h-180 rounded-w-16`. By default, each placeholder looks like a row
   * with an avatar.
   */
  place?: string | undefined
  /** Class for the height of a row with an avatar. Not used with `place`. */
  height?: string
}

/**
 * Placeholders for the items of a list that is loading. They appear after 400 ms, so a fast response never shows them.
 */
export const Outlines = ({ className = '', place, height = 'h-80' }: Props): ReactNode => (
  <div
    role="status"
    className={`shrink-0 transition-opacity duration-200 delay-400 starting:opacity-0 *:animate-pulse ${className}`}
  >
    <span className="sr-only">{tr('Loading...')}</span>
    {Array.from({ length: place ? 9 : 7 }, (_, i) =>
      place ? (
        <i key={i} className={`block bg-current/5 ${place}`} />
      ) : (
        <div key={i} className={`flex items-center gap-16 px-16 ${height}`}>
          <i className="aspect-square h-7/10 shrink-0 rounded-full bg-current/5" />
          <span className="flex grow flex-col gap-8 *:h-12 *:rounded-full *:bg-current/5">
            <i className="w-2/5" />
            <i className="w-3/4" />
          </span>
        </div>
      ),
    )}
  </div>
)
