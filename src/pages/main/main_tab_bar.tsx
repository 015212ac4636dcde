import type { AssetImage } from '#/gen/assets'
import { lazyPage } from '#/router/lazy_page'
import { type Text, tr } from '#/utils/translate'
import { whenIdle } from '#/utils/wait'
import { AssetGenImage } from '#/widgets/asset_gen_image'

const tabs: readonly [label: Text, icon: AssetImage][] = [
  ['Party', 'assets/images/tab_icon_party.webp'],
  ['Home', 'assets/images/tab_icon_home.webp'],
  ['Map', 'assets/images/tab_icon_map.webp'],
  ['Message', 'assets/images/tab_icon_message.webp'],
  ['Me', 'assets/images/tab_icon_me.webp'],
]

interface Props {
  index: number
  onTap: (index: number) => void
}

const UnreadMessages = lazyPage(async () => {
  await whenIdle()
  return (await import('./unread_messages')).UnreadMessages
})

export const MainTabBar = ({ index, onTap }: Props) => (
  <nav className="absolute inset-x-0 bottom-0 flex h-55 pb-5">
    <AssetGenImage src="assets/images/bar_bg.webp" className="absolute inset-0 size-full" />
    {tabs.map(([label, icon], i) => (
      <button
        key={label}
        aria-label={tr(label)}
        aria-current={i === index && 'page'}
        className="group relative flex grow basis-0 items-center justify-center"
        onClick={() => onTap(i)}
      >
        <AssetGenImage
          src={icon}
          className="size-50 scale-80 opacity-60 grayscale transition duration-150 group-active:scale-70 group-aria-[current=page]:scale-100 group-aria-[current=page]:opacity-100 group-aria-[current=page]:grayscale-0"
        />
        {label === 'Message' && <UnreadMessages />}
      </button>
    ))}
  </nav>
)
