import { int, list, maybeJsonText, opt, record, text } from '#/model/record'

/** A prize: a number of items or, if `prizeCount` is missing, one item that can be used for `prizeDay` days. */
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

/** The prizes that the user has won when a rocket took off. */
export class RocketWin extends record('RocketWin', {
  role: opt(int),
  prizeResults: maybeJsonText(list(maybeJsonText(RocketPrize))),
}) {}
