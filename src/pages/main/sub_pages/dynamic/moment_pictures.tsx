import { router } from '#/router/app_router'
import { PhotoPreviewPageRoute, VideoPreviewPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { MomentType } from './moment'
import { MomentCover } from './moment_cover'

/** Shows the pictures of a post in a grid with up to three columns, or its video. A tap opens them in full screen. */
export function MomentPictures({ type, material }: { type: number | null; material: string }) {
  const addresses = material.split(',')
  const columns = Math.min(addresses.length, 3)
  const open = (initialIndex: number) =>
    router.push(
      type === MomentType.video
        ? VideoPreviewPageRoute({ videoUrl: material, loop: true })
        : PhotoPreviewPageRoute({ initialIndex, imageUrls: addresses }),
    )
  return (
    <div className="grid gap-6" style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}>
      {addresses.map((address, i) => (
        <button
          key={i}
          aria-label={tr(type === MomentType.video ? 'Film' : 'Picture')}
          className="aspect-square overflow-clip rounded-w-10"
          onClick={() => open(i)}
        >
          <MomentCover moment={{ type, material: address }} size={343 / columns} play="size-62" />
        </button>
      ))}
    </div>
  )
}
