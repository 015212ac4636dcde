import { AssetGenImage } from '#/widgets/asset_gen_image'
import { NetworkImageWidget, VomoCustomLoaderNetworkImage, VomoNetworkImage } from '#/widgets/network_image'
import type { Examples } from '../gallery'

const picture = 'assets/images/app_starter/bg.webp'
const broken = 'data:image/webp;base64,AAAA'
const sources = [picture, broken, 'https://', ' ', null]

export default {
  VomoNetworkImage: () => (
    <div className="flex gap-12">
      {sources.map((src) => (
        <VomoNetworkImage key={src} src={src} size={72} className="rounded-w-12" />
      ))}
    </div>
  ),
  NetworkImageWidget: () => (
    <div className="flex gap-12">
      {sources.map((src) => (
        <NetworkImageWidget key={src} src={src} size={72} className="rounded-full" />
      ))}
    </div>
  ),
  VomoCustomLoaderNetworkImage: () => (
    <div className="flex gap-12">
      {sources.map((src) => (
        <VomoCustomLoaderNetworkImage key={src} src={src} width={72} height={40} />
      ))}
    </div>
  ),
  'VomoNetworkImage: with a height, contained, and filling its parent': () => (
    <div className="flex gap-12">
      <VomoNetworkImage src={picture} height={72} />
      <VomoNetworkImage src={picture} size={72} fit="contain" className="bg-white/10" />
      <div className="h-72 w-120">
        <VomoNetworkImage src={picture} />
      </div>
    </div>
  ),
  'AssetGenImage, tinted': () => (
    <AssetGenImage src="assets/images/ic_outline_close.webp" isTinted className="size-24 text-gold" />
  ),
} satisfies Examples
