import { VomoNetworkImage } from '#/widgets/network_image'

interface Props {
  icon: string | null | undefined
  height?: number | undefined
}

/** A medal, a plaque or any other picture beside a name; nothing when there is none. */
export const VomoNormalTagWidget = ({ icon, height = 18 }: Props) => (
  <VomoNetworkImage src={icon} height={height} fit="contain" error={null} />
)
