import type { FunctionGameRecordListModel } from '#/model/room/function_game'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/** React keys of the prizes in the list, since the server gives them no ids. */
const keys = new WeakMap<object, number>()
let serial = 0
const keyOf = (win: object) => {
  if (!keys.has(win)) keys.set(win, ++serial)
  return keys.get(win)!
}

/** List of the latest prizes that users have won. A new one slides in from the side. */
export const WinFeed = ({ wins }: { wins: readonly FunctionGameRecordListModel[] }) => (
  <ul
    aria-live="polite"
    className="absolute top-124 left-1/2 flex h-245 w-326 -translate-x-1/2 flex-col gap-5 overflow-x-clip overflow-y-auto py-6"
  >
    {wins.map((win) => (
      <Win key={keyOf(win)} win={win} />
    ))}
  </ul>
)

const Win = ({ win: { avatar, nick, win, icon } }: { win: FunctionGameRecordListModel }) => (
  <li className="mx-10 flex h-34 shrink-0 items-center gap-8 rounded-w-30 bg-linear-to-r from-[#ff4ee6]/70 to-[#ff3888]/22 px-3 font-bold transition-[translate] duration-300 sp-11 starting:translate-x-full rtl:starting:-translate-x-full">
    <VomoAvatarWidget avatar={avatar} size={28} />
    <bdi className="min-w-0 flex-4 truncate">{nick}</bdi>
    <span className="min-w-0 flex-6 truncate text-[#ffd821]">{tr('Win {}', win ?? 0)}</span>
    <NetworkImageWidget src={icon} size={34} className="opacity-20" />
    <AssetGenImage src="assets/images/icon_function_gold_coin.webp" className="me-6 size-20" />
  </li>
)
