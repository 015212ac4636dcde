import { int, list, opt, record, text } from '#/model/record'

export class FunctionConfig extends record('FunctionConfig', { id: opt(int), name: opt(text), position: opt(int) }) {}

/** The positions in the application where a type of game is offered. */
export class FunctionResourceModel extends record('FunctionResourceModel', {
  type: opt(int),
  list: opt(list(FunctionConfig)),
}) {
  /** Returns whether this is the given type of game, and it is offered at the given position. */
  isAt(game: number, position: number): boolean {
    return this.type === game && !!this.list?.some((place) => place.position === position)
  }
}
