import { int, list, opt, record, text } from '#/model/record'

/** Due `timer` seconds after its rule is armed. */
export class StrategyPushTimesCount extends record('StrategyPushTimesCount', { timer: opt(int), count: opt(int) }) {}

/** When to recommend a room or a game. */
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
