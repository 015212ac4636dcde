import { Children, type ReactNode, useState } from 'react'
import { Carousel } from '#/widgets/carousel/carousel'

interface Props {
  /** Index of the slide to show. If undefined, the slides change every 2 seconds. */
  index?: number | undefined
  className: string
  children: ReactNode
}

/** A carousel that is 48 units wide, with a dot for each slide. */
export function SmallCarousel({ index, className, children }: Props) {
  const count = Children.count(children)
  const [current, setCurrent] = useState(index ?? 0)
  return (
    <div className={`relative w-48 ${className}`}>
      <Carousel index={index ?? current} onIndexChange={setCurrent} autoplay={index === undefined ? 2000 : undefined}>
        {children}
      </Carousel>
      {count > 1 && (
        <div className="pointer-events-none absolute inset-x-0 bottom-2 flex justify-center gap-1">
          {Array.from({ length: count }, (_, i) => (
            <i key={i} className={`size-4 rounded-full bg-white ${i === current ? '' : 'opacity-30'}`} />
          ))}
        </div>
      )}
    </div>
  )
}
