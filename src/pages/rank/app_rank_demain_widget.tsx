import type { ReactNode } from 'react'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { useSecondsLeft } from '#/widgets/use_countdown'

/** The time left until a moment of the server's clock. */
export function AppRankDemainWidget({ end }: { end: number }) {
  const left = useSecondsLeft(end)
  const days = Math.floor(left / 86_400)
  return (
    <div role="timer" className="flex h-57 shrink-0 items-center justify-center gap-6 font-semibold text-white sp-12">
      <BackdropFilterSimpleText>{days}</BackdropFilterSimpleText>
      {tr('day', days)}
      <span dir="ltr" className="flex items-center gap-6">
        <BackdropFilterSimpleText>{Math.floor(left / 3600) % 24}</BackdropFilterSimpleText>:
        <BackdropFilterSimpleText>{Math.floor(left / 60) % 60}</BackdropFilterSimpleText>:
        <BackdropFilterSimpleText>{left % 60}</BackdropFilterSimpleText>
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
