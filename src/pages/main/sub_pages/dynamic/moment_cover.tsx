import { AssetGenImage } from '#/widgets/asset_gen_image'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'
import { coverOf, type Media, MomentType } from './moment'

interface Props {
  moment: Media
  /** In units. */
  size: number
  /** The size of the mark that says that it is a film. */
  play?: string
}

/** The picture that stands for a moment in lists. */
export const MomentCover = ({ moment, size, play }: Props) => (
  <>
    <VomoNetworkImage src={coverOf(moment, size)} size={size} blurHash={BLUR} />
    {play && moment.type === MomentType.video && (
      <AssetGenImage src="assets/images/dynamic_video_play.webp" className={`absolute inset-0 m-auto ${play}`} />
    )}
  </>
)
