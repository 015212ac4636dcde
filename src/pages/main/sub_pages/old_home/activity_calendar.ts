import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { OldHomeApi } from '#/services/api/old_home_api'
import { AsyncStateObject } from '#/state/state_object'

/** The days of `month` on which posts were published, like "2026-03-07". The month is written like "2026-03". */
export class ActivityMonth extends AsyncStateObject<ReadonlySet<string>> {
  constructor(readonly month: string) {
    super()
  }

  async build(): Promise<ReadonlySet<string>> {
    const times = (await OldHomeApi.getDayList(this.month)) ?? []
    return new Set(times.map((time) => time.slice(0, 'yyyy-MM-dd'.length)))
  }
}
export const activityMonthProvider = ActivityMonth.provider('activityMonthProvider')

/** The posts that were published on `day`, which is written like "2026-03-07". */
export class ActivityDay extends Moments {
  constructor(readonly day: string) {
    super()
  }

  protected load() {
    return OldHomeApi.getInvitationByDay(`${this.day} 00:00:00`)
  }
}
export const activityDayProvider = ActivityDay.provider('activityDayProvider')
