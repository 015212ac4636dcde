import { Moments } from '#/pages/main/sub_pages/dynamic/moments'
import { OldHomeApi } from '#/services/api/old_home_api'
import { AsyncStateObject } from '#/state/state_object'

/** Days with activities in a month, which is written like "2026-03". */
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

/** Activities on a day, which is written like "2026-03-07". */
export class ActivityDay extends Moments {
  constructor(readonly day: string) {
    super()
  }

  protected load() {
    return OldHomeApi.getInvitationByDay(`${this.day} 00:00:00`)
  }
}
export const activityDayProvider = ActivityDay.provider('activityDayProvider')
