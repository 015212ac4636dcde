import { charactersOf } from '#/utils/text/characters_of'

/** Number of characters in a field and its limit, as in "12/100". */
export const TextCount = ({ of: text, limit }: { of: string; limit: number }) => (
  <span className="text-white/60 sp-10">{`${charactersOf(text).length}/${limit}`}</span>
)
