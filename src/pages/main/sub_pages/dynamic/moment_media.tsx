import { useState } from 'react'
import { router } from '#/router/app_router'
import { SingleImagePreviewPageRoute, VideoPreviewPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { BLUR, VomoNetworkImage } from '#/widgets/network_image'
import { coverOf, MomentType } from './moment'

interface Props {
  type: number
  /** Addresses of the pictures or the video, separated by commas. */
  material: string
}

/**
 * Shows the picture, pair of pictures or video of a post in the width of the page. A tap opens it in full screen. Of a
 * pair, one picture is small; a tap on it swaps the two.
 */
export function MomentMedia({ type, material }: Props) {
  const [isSwapped, setSwapped] = useState(false)
  const addresses = material.split(',')
  const [large, small] = isSwapped ? [addresses.at(-1)!, addresses[0]!] : [addresses[0]!, addresses.at(-1)!]
  const isVideo = type !== MomentType.picture && type !== MomentType.pair
  const open = () =>
    router.push(
      isVideo ? VideoPreviewPageRoute({ videoUrl: material }) : SingleImagePreviewPageRoute({ imageUrl: large }),
    )
  return (
    <div className="relative size-343 shrink-0 overflow-clip rounded-w-10">
      <button
        aria-label={tr(isVideo ? 'Film' : 'Picture')}
        className="block size-full active:opacity-100"
        onClick={open}
      >
        <VomoNetworkImage
          src={isVideo ? coverOf({ type: MomentType.video, material }, 343) : large}
          size={343}
          blurHash={BLUR}
          loading="eager"
        />
        {isVideo && (
          <AssetGenImage src="assets/images/dynamic_video_play.webp" className="absolute inset-0 m-auto size-62" />
        )}
      </button>
      {type === MomentType.pair && (
        <button
          aria-label={tr('Selfie camera')}
          className="absolute! end-10 top-10 overflow-clip rounded-w-10 border border-white/60"
          onClick={() => setSwapped(!isSwapped)}
        >
          <VomoNetworkImage src={small} size={108} blurHash={BLUR} />
        </button>
      )}
    </div>
  )
}
