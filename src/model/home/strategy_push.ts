import { int, list, opt, record, text } from '#/model/record'

/** A step of a rule. `timer` is the time in seconds after the event of the rule. */
export class StrategyPushTimesCount extends record('StrategyPushTimesCount', { timer: opt(int), count: opt(int) }) {}

/** A rule for when the application recommends a room or a game to the user. */
export class StrategyPushConfigModel extends record('StrategyPushConfigModel', {
  eventType: opt(text),
  strategyName: opt(text),
  visibilityId: opt(int),
  triggerCycle: opt(text),
  eventTouchPoint: opt(text),
  timesCount: opt(list(StrategyPushTimesCount)),
}) {}

export class StrategyPushDataModel extends record('StrategyPushDataModel', {
  type: opt(text),
  requestId: opt(text),
  actionUrl: opt(int),
}) {}
