import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  selected: boolean
  /** Its size, and the colour that it has as text while it isn't selected. */
  className: string
}

/** Shows whether a row is ticked. */
export const VomoCheckIcon = ({ selected, className }: Props) => (
  <AssetGenImage
    src={selected ? 'assets/images/room_music_selected.webp' : 'assets/images/ic_room_music_unselected.webp'}
    isTinted={!selected}
    className={className}
  />
)
