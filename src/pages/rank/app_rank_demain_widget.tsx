import type { ReactNode } from 'react'
import { UNKNOWN } from '#/extension/ex_int'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'

/** Countdown to `end`, a time of the server's clock in milliseconds. */
export function AppRankDemainWidget({ end }: { end: number | undefined }) {
  const left = useSecondsLeft(end ?? 0)
  const days = Math.floor(left / 86_400)
  const box = (count: number) => (
    <BackdropFilterSimpleText>{end === undefined ? UNKNOWN : count}</BackdropFilterSimpleText>
  )
  return (
    <div role="timer" className="flex h-57 shrink-0 items-center justify-center gap-6 font-semibold text-white sp-12">
      {box(days)}
      {tr('day', days)}
      <span dir="ltr" className="flex items-center gap-6">
        {box(Math.floor(left / 3600) % 24)}:{box(Math.floor(left / 60) % 60)}:{box(left % 60)}
      </span>
    </div>
  )
}

const BackdropFilterSimpleText = ({ children }: { children: ReactNode }) => (
  <span className="relative isolate flex size-46 items-center justify-center tabular-nums">
    <AssetGenImage src="assets/images/rank_count_bg.webp" className="absolute inset-0 -z-1 size-full" />
    {children}
  </span>
)
