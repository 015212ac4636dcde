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

/** The user has reached its `currentStage`, counted from 1. */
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

  /** Where the stage stands that lists show, and previews first: the one reached, or else the first. */
  get stageIndex(): number {
    return Math.max(1, this.currentStage ?? 0) - 1
  }

  get staticImageUrl(): string {
    return this.medalStages?.[this.stageIndex]?.icon ?? ''
  }

  get hasExpireTime(): boolean {
    return this.isAchieved && !!this.medalStages?.[this.stageIndex]?.expireTime
  }
}

/** A badge that somebody has achieved, together with its stage. */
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
  /** As a badge with one stage, which is reached. */
  get badge(): BadgeModel {
    return BadgeModel.fromJson({ ...this, medalStages: [this], currentStage: 1 })
  }
}
