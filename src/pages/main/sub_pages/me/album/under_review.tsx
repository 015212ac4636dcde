import { tr } from '#/utils/translate'

/** Label on a photo that is still under review, so that other users can't see it yet. */
export const UnderReview = () => (
  <span className="absolute inset-x-0 bottom-0 flex h-24 items-center justify-center bg-black/50 text-white sp-10">
    {tr('Under review')}
  </span>
)
