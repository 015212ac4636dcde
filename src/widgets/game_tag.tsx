import type { AssetImage } from '#/gen/assets'
import { AssetGenImage } from './asset_gen_image'

const pictures: Readonly<Record<string, AssetImage>> = {
  HOT: 'assets/images/ic_tag_hot.webp',
  NEW: 'assets/images/ic_tag_new.webp',
}

/** True if a game has the badge "hot" or "new". Only the first tag of the game counts. */
export const isMarked = (tags: readonly string[] | null): boolean => !!pictures[tags?.[0] ?? '']

interface Props {
  /** Tags from the server. Only the first one counts. */
  tags: readonly string[] | null
  className: string
}

/** Badge of a hot or new game. Other games have none. */
export function GameTag({ tags, className }: Props) {
  const picture = pictures[tags?.[0] ?? '']
  return picture && <AssetGenImage src={picture} className={`absolute ${className}`} />
}
