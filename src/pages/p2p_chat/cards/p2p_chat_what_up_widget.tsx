import { useState } from 'react'
import type { ImDynamicWhatUpModel } from '#/model/dynamic/dynamic_list'
import { router } from '#/router/app_router'
import { NewDynamicDetailPageRoute } from '#/router/routes'
import { VomoImageUtils } from '#/utils/files/vomo_image_utils'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { tap } from '#/widgets/tap'
import { CardPicture, type CardProps } from './card'

const PICTURE = 1
const TWO_PICTURES = 3

/** A card with a shared post, which is a picture, a pair of pictures or a video. A tap opens the post. */
export function P2PChatWhatUpWidget({ payload: { id, type, material }, message }: CardProps<ImDynamicWhatUpModel>) {
  return (
    <div
      className={`w-185 rounded-w-12 p-12 sp-13 ${message.isSelf ? 'bg-[#17ebad] font-medium text-white text-shadow-xs/50' : 'bg-white text-[#333]'}`}
      {...tap(() => void router.push(NewDynamicDetailPageRoute({ id })))}
    >
      <div className="relative mb-10 h-150 overflow-clip rounded-w-10">
        {type === PICTURE && <CardPicture src={material} width={161} height={150} />}
        {type === TWO_PICTURES && <TwoPictures material={material} />}
        {type !== PICTURE && type !== TWO_PICTURES && <Video material={material} />}
      </div>
      <p className="truncate">{tr("what's you up?")}</p>
      <p className="truncate">{tr('Share to me!')}</p>
    </div>
  )
}

/** A large picture with a small one in its corner. A tap on the small one swaps them. */
function TwoPictures({ material }: { material: string }) {
  const [isSwapped, setSwapped] = useState(false)
  const pictures = material.split(',')
  const [large, small] = isSwapped ? [pictures.at(-1), pictures[0]] : [pictures[0], pictures.at(-1)]
  return (
    <>
      <CardPicture src={large} width={161} height={150} />
      <button
        aria-label={tr('Picture')}
        className="absolute! end-10 top-10 rounded-w-10 outline outline-white/60"
        onClick={() => setSwapped(!isSwapped)}
      >
        <CardPicture src={small} size={50} className="rounded-w-10" />
      </button>
    </>
  )
}

const Video = ({ material }: { material: string }) => (
  <>
    <CardPicture src={VomoImageUtils.ossImageWithVideoProcess(material, 480)} width={161} height={150} />
    <AssetGenImage src="assets/images/dynamic_video_play.webp" className="absolute inset-0 m-auto size-62" />
  </>
)
