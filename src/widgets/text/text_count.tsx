import { charactersOf } from '#/utils/text/characters_of'

/** How much of the room in a field is taken. */
export const TextCount = ({ of: text, limit }: { of: string; limit: number }) => (
  <span className="text-white/60 sp-10">{`${charactersOf(text).length}/${limit}`}</span>
)
