import { int, list, maybeJsonText, opt, record, text } from '#/model/record'

/** So many of a thing or, without a count, a thing for so many days. */
export class RocketPrize extends record('RocketPrize', {
  prizeUrl: opt(text),
  prizeName: opt(text),
  prizeCount: opt(int),
  prizeDay: opt(int),
}) {
  get isThere(): boolean {
    return !!(this.prizeUrl || this.prizeName || this.prizeCount || this.prizeDay)
  }
}

/** What the start of a rocket has brought the user. */
export class RocketWin extends record('RocketWin', {
  role: opt(int),
  prizeResults: maybeJsonText(list(maybeJsonText(RocketPrize))),
}) {}
