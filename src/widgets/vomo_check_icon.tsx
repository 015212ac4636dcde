import { AssetGenImage } from './asset_gen_image'

interface Props {
  selected: boolean
  /** Its size, and the colour that it has as text while it isn't selected. */
  className: string
}

const mask = 'url(assets/images/ic_room_music_unselected.webp) center / contain'

/** Shows whether a row is ticked. */
export const VomoCheckIcon = ({ selected, className }: Props) =>
  selected ? (
    <AssetGenImage src="assets/images/room_music_selected.webp" className={className} />
  ) : (
    <i className={`block bg-current ${className}`} style={{ mask, WebkitMask: mask }} />
  )
