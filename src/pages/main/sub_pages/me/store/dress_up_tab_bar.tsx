import type { ComponentProps } from 'react'
import { TabBar } from '#/widgets/tab_bar'

type Props = Pick<ComponentProps<typeof TabBar>, 'tabs' | 'index' | 'onIndexChange'>

/** Tab bar of the store and the backpack, with a tab for each type of item. */
export const DressUpTabBar = (props: Props) => (
  <TabBar
    {...props}
    className="mb-4 px-4"
    tabClassName="h-44 px-12 text-white/60 sp-13 aria-selected:font-semibold aria-selected:text-[#ffc33d]"
    mark="mb-4 h-3 w-15 rounded-full bg-[#ffc33d]"
  />
)
