import { useState } from 'react'
import { Carousel } from '#/widgets/carousel/carousel'
import { TabPager } from '#/widgets/tab_pager'
import type { Examples } from '../gallery'

const colours = ['bg-main-primary', 'bg-sky-700', 'bg-emerald-700', 'bg-violet-700', 'bg-amber-700']
const Slide = ({ number }: { number: number }) => (
  <button className={`size-full ${colours[number - 1]}`}>{number}</button>
)
const slides = (count: number) => Array.from({ length: count }, (_, i) => <Slide key={i} number={i + 1} />)

const Tabs = ({ canSwipe }: { canSwipe?: boolean }) => {
  const [index, setIndex] = useState(1)
  return (
    <div className="flex h-160 flex-col">
      <div role="tablist" className="flex gap-16 py-8">
        {[0, 1, 2, 3].map((i) => (
          <button
            key={i}
            role="tab"
            aria-selected={i === index}
            className="aria-selected:text-gold"
            onClick={() => setIndex(i)}
          >
            Tab {i + 1}
          </button>
        ))}
      </div>
      <TabPager index={index} onIndexChange={setIndex} {...(canSwipe === false && { canSwipe })}>
        {slides(4)}
      </TabPager>
    </div>
  )
}

const Fewer = () => {
  const [count, setCount] = useState(3)
  return (
    <div className="h-100">
      <Carousel index={2}>{slides(count)}</Carousel>
      <button onClick={() => setCount(1)}>only one</button>
    </div>
  )
}

const Before = () => {
  const [isThere, setIsThere] = useState(false)
  return (
    <div className="h-100">
      <Carousel>{[isThere && <Slide key="new" number={9} />, ...slides(2)]}</Carousel>
      <button onClick={() => setIsThere(true)}>one before</button>
    </div>
  )
}

export default {
  TabPager: () => <Tabs />,
  'TabPager without swipes': () => <Tabs canSwipe={false} />,
  Carousel: () => (
    <div className="h-100">
      <Carousel index={1}>{slides(3)}</Carousel>
    </div>
  ),
  'Carousel of two that moves by itself': () => (
    <div className="h-100">
      <Carousel autoplay={2000}>{slides(2)}</Carousel>
    </div>
  ),
  'Carousel that loses slides': Fewer,
  'Carousel that gets another slide': Before,
  'Carousel of one': () => (
    <div className="h-48 w-48">
      <Carousel autoplay={2000}>{slides(1)}</Carousel>
    </div>
  ),
  'Vertical Carousel': () => (
    <div className="h-20 w-80">
      <Carousel isVertical autoplay={3000}>
        {slides(2)}
      </Carousel>
    </div>
  ),
  'Carousel with neighbours': () => (
    <div className="h-160">
      <Carousel showsNeighbours>{slides(5)}</Carousel>
    </div>
  ),
  'Carousel of two with neighbours': () => (
    <div className="h-160">
      <Carousel showsNeighbours>{slides(2)}</Carousel>
    </div>
  ),
} satisfies Examples
