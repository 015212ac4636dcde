import { memoizeAsync } from '#/utils/async_tasks'
import { whenIdle } from '#/utils/wait'
import type { TrafficStatsStore } from './traffic_stats_store'

const load = memoizeAsync(async () => {
  await whenIdle()
  return (await import('./traffic_stats_store')).trafficStatsStore
})

/** Has the traffic counted. What happens while the application starts is counted once that has time. */
export const countTraffic = (count: (store: TrafficStatsStore) => void): void => void load().then(count, () => {})
