import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'

interface Props {
  /** Lays out the places as the list lays out its items: `grid grid-cols-2 gap-12 px-16`. */
  className?: string | undefined
  /** The size and corners of a place: `h-180 rounded-w-16`. Without it, each is the row of a person. */
  place?: string | undefined
  /** Of such a row. */
  height?: string
}

/** Where things will stand that are on their way. Quick answers come before it. */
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
