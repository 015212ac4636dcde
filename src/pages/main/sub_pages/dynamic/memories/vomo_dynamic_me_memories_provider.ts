import type { DynamicListBeanModel } from '#/model/dynamic/dynamic_list'
import { openMoment } from '#/pages/main/sub_pages/dynamic/moment'
import { lastMomentChange } from '#/pages/main/sub_pages/dynamic/moments'
import { dayOf } from '#/pages/main/sub_pages/dynamic/month_grid'
import { router } from '#/router/app_router'
import { DynamicMeListPageRoute } from '#/router/routes'
import { DynamicApi } from '#/services/api/dynamic_api'
import { AsyncStateObject } from '#/state/state_object'
import { readTime } from '#/utils/time'

type Days = ReadonlyMap<string, readonly DynamicListBeanModel[]>

const PAGE = 100

function byDay(moments: readonly DynamicListBeanModel[]): Days {
  const days = new Map<string, DynamicListBeanModel[]>()
  for (const moment of moments) {
    const day = dayOf(new Date(readTime(moment.createTime)))
    days.set(day, [...(days.get(day) ?? []), moment])
  }
  return days
}

/** A user's posts from the day `first` to the day `last`, grouped by day. Days are texts like "2026-03-07". */
export class VomoDynamicMeMemoriesProvider extends AsyncStateObject<Days> {
  constructor(
    readonly targetUid: number,
    readonly first: string,
    readonly last: string,
  ) {
    super()
  }

  async build(): Promise<Days> {
    this.onDispose(
      lastMomentChange.listen((change) =>
        this.patch((days) => byDay([...days.values()].flat().flatMap((one) => change(one) ?? []))),
      ),
    )
    const { list, total } = await this.#page(1)
    const more = Array.from({ length: Math.max(0, Math.ceil(total / PAGE) - 1) }, (_, i) => this.#page(i + 2))
    return byDay([list, ...(await Promise.all(more)).map(({ list }) => list)].flatMap((list) => list ?? []))
  }

  #page(pageNum: number) {
    const { targetUid, first, last } = this
    const times = { startTime: `${first} 00:00:00`, endTime: `${last} 23:59:59` }
    return DynamicApi.invitationGetList({ pageNum, pageSize: PAGE, targetUid, status: 0, ...times })
  }

  /** Opens the post of a day, or a list if there are several. Does nothing on a day without posts. */
  open(day: string): void {
    const [first, ...more] = this.value?.get(day) ?? []
    if (!first) return
    if (more.length)
      void router.push(DynamicMeListPageRoute({ startTime: `${day} 00:00:00`, endTime: `${day} 23:59:59` }))
    else void openMoment(first)
  }
}
export const vomoDynamicMeMemoriesProviderProvider = VomoDynamicMeMemoriesProvider.provider(
  'vomoDynamicMeMemoriesProviderProvider',
)
