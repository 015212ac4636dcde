import type { AssetImage } from '#/gen/assets'
import { AssetGenImage } from './asset_gen_image'

const pictures: Readonly<Record<string, AssetImage>> = {
  HOT: 'assets/images/ic_tag_hot.webp',
  NEW: 'assets/images/ic_tag_new.webp',
}

/** Whether a game is hot or new, by the tags that the server gives it. The first one counts. */
export const isMarked = (tags: readonly string[] | null): boolean => !!pictures[tags?.[0] ?? '']

interface Props {
  /** As the server gives them. The first one counts. */
  tags: readonly string[] | null
  className: string
}

/** Marks a game that is hot or new. */
export function GameTag({ tags, className }: Props) {
  const picture = pictures[tags?.[0] ?? '']
  return picture && <AssetGenImage src={picture} className={`absolute ${className}`} />
}
