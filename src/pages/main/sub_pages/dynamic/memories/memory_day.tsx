import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { MomentCover } from '#/pages/main/sub_pages/dynamic/moment_cover'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  /** Date, for example "2026-03-07". */
  day: string
  moments: readonly DynamicListBeanModel[] | undefined
  isSelected?: boolean
  onClick: () => void
}

/** Button for a day of the calendar. If there are posts from that day, it shows the picture of the first one. */
export const MemoryDay = ({ day, moments, isSelected = false, onClick }: Props) => (
  <button
    aria-label={day}
    className={`size-44 shrink-0 overflow-clip rounded-w-8 border bg-black/40 ${isSelected ? 'border-[#e0ea63]' : 'border-transparent'}`}
    onClick={onClick}
  >
    {moments && (
      <>
        <MomentCover moment={moments[0]!} size={44} />
        <i className="absolute inset-0 bg-black/40" />
        <AssetGenImage
          src="assets/images/icon_copy.webp"
          className="absolute end-3 top-3 size-10 text-white/60"
          isTinted
        />
      </>
    )}
    <span
      className={`absolute inset-0 flex items-center justify-center tabular-nums sp-15 ${moments ? 'font-semibold text-white' : 'text-[#a4a4a4]'}`}
    >
      {Number(day.slice(-2))}
    </span>
  </button>
)
