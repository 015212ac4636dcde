import { int, list, opt, record, text } from '#/model/record'

export class FunctionConfig extends record('FunctionConfig', { id: opt(int), name: opt(text), position: opt(int) }) {}

/** The places at which a kind of game is offered. */
export class FunctionResourceModel extends record('FunctionResourceModel', {
  type: opt(int),
  list: opt(list(FunctionConfig)),
}) {
  /** Whether this is the game, offered at that place. */
  isAt(game: number, position: number): boolean {
    return this.type === game && !!this.list?.some((place) => place.position === position)
  }
}
