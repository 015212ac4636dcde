import { dateTime } from '#/model/datetime'
import { bool, int, list, opt, record, text } from '#/model/record'

export class MedalStage extends record('MedalStage', {
  descEn: opt(text),
  desc: opt(text),
  icon: opt(text),
  animation: opt(text),
  stage: opt(int),
  expireTime: opt(dateTime),
  obtainTime: opt(dateTime),
}) {}

/** A badge with several stages. `currentStage` is the stage that the user has reached: 1 is the first, 0 is none. */
export class BadgeModel extends record('BadgeModel', {
  id: opt(text),
  medalType: opt(int),
  medalNameEn: opt(text),
  medalName: opt(text),
  currentStage: opt(int),
  giftId: opt(int),
  giftIcon: opt(text),
  selected: opt(bool),
  medalStages: opt(list(MedalStage)),
}) {
  get isAchieved(): boolean {
    return (this.currentStage ?? 0) > 0
  }

  /**
   * Index of the stage to show: the stage that the user has reached, or the first one. The server may count more stages
   * than it sends.
   */
  get stageIndex(): number {
    return Math.max(1, Math.min(this.currentStage ?? 0, this.medalStages?.length ?? 0)) - 1
  }

  get staticImageUrl(): string {
    return this.medalStages?.[this.stageIndex]?.icon ?? ''
  }

  get hasExpireTime(): boolean {
    return this.isAchieved && !!this.medalStages?.[this.stageIndex]?.expireTime
  }
}

/** A badge that a user has achieved. It has only the reached stage, with its fields in the badge itself. */
export class BadgeSpreadModel extends record('BadgeSpreadModel', {
  id: opt(text),
  medalType: opt(int),
  medalNameEn: opt(text),
  medalName: opt(text),
  descEn: opt(text),
  desc: opt(text),
  obtainTime: opt(dateTime),
  icon: opt(text),
  animation: opt(text),
  giftIcon: opt(text),
  expireTime: opt(dateTime),
}) {
  /** Converts it to a `BadgeModel` with one stage, which the user has reached. */
  get badge(): BadgeModel {
    return BadgeModel.fromJson({ ...this, medalStages: [this], currentStage: 1 })
  }
}
