import { AssetGenImage } from '../asset_gen_image'

/** Shows in the room that the pulled content leaves. */
export const JRefreshHeader = () => (
  <div className="absolute inset-x-0 top-0 flex h-[calc(var(--pull,0)*var(--travel))] items-center justify-center overflow-clip transition-[height] duration-(--settle)">
    <AssetGenImage src="assets/images/app_loading.webp" className="size-32 max-h-full animate-spin" />
  </div>
)
