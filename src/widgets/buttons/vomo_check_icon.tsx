import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  selected: boolean
  /** Classes for the size of the icon and for its colour while it isn't selected, which is set as a text colour. */
  className: string
}

/** Check mark of a row that can be selected. */
export const VomoCheckIcon = ({ selected, className }: Props) => (
  <AssetGenImage
    src={selected ? 'assets/images/room_music_selected.webp' : 'assets/images/ic_room_music_unselected.webp'}
    isTinted={!selected}
    className={className}
  />
)
