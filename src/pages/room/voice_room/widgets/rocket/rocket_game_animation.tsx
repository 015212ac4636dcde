import type { RocketGameModel } from '../../../../../model/room/rocket_game'

/** The banner that tells everybody of a rocket that has started. */
export function RocketGameAnimation(_: { rocket: RocketGameModel; close: () => void }) {
  return null
}
