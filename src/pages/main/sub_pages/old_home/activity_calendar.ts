import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { OldHomeApi } from '#/services/api/old_home_api'
import { AsyncStateObject } from '#/state/state_object'

/** The days of a month, as in "2026-03", on which something happens. */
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

/** What happens on a day, as in "2026-03-07". */
export class ActivityDay extends AsyncStateObject<readonly DynamicListBeanModel[]> {
  constructor(readonly day: string) {
    super()
  }

  async build(): Promise<readonly DynamicListBeanModel[]> {
    return (await OldHomeApi.getInvitationByDay(`${this.day} 00:00:00`))?.list ?? []
  }
}
export const activityDayProvider = ActivityDay.provider('activityDayProvider')
