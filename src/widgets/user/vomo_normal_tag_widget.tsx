import { VomoNetworkImage } from '#/widgets/network_image'

interface Props {
  icon: string | null | undefined
  height?: number | undefined
}

/** Picture beside a name, such as a medal. Renders nothing without an icon. */
export const VomoNormalTagWidget = ({ icon, height = 18 }: Props) => (
  <VomoNetworkImage src={icon} height={height} fit="contain" error={null} />
)
