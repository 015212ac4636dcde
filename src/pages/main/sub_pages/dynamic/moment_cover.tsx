import { AssetGenImage } from '#/widgets/asset_gen_image'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'
import { coverOf, type Media, MomentType } from './moment'

interface Props {
  moment: Media
  /** Width and height, in units (1/375 of the page width). */
  size: number
  /** Class for the size of the play icon on videos. If undefined, videos have no icon. */
  play?: string
}

/** Preview picture of a post in a list. */
export const MomentCover = ({ moment, size, play }: Props) => (
  <>
    <VomoNetworkImage src={coverOf(moment, size)} size={size} blurHash={BLUR} />
    {play && moment.type === MomentType.video && (
      <AssetGenImage src="assets/images/dynamic_video_play.webp" className={`absolute inset-0 m-auto ${play}`} />
    )}
  </>
)
