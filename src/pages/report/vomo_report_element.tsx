import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  label: string
  selected: boolean
  onTap: () => void
}

/** Radio button for one of the reasons for a report. */
export const VomoReportElement = ({ label, selected, onTap }: Props) => (
  <button
    role="radio"
    aria-checked={selected}
    className="flex min-h-56 w-full items-center justify-between gap-12 border-white/10 border-b-[0.5px] text-start font-semibold sp-14"
    onClick={onTap}
  >
    {label}
    <AssetGenImage
      src={selected ? 'assets/images/icon_selected.webp' : 'assets/images/ic_fill_unselected.webp'}
      isTinted={!selected}
      className="size-20 shrink-0"
    />
  </button>
)
