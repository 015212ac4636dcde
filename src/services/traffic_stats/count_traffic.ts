import { memoizeAsync } from '#/utils/async_tasks'
import { whenIdle } from '#/utils/wait'
import type { TrafficStatsStore } from './traffic_stats_store'

const load = memoizeAsync(async () => {
  await whenIdle()
  return (await import('./traffic_stats_store')).trafficStatsStore
})

/**
 * Calls `count` with the traffic statistics. The first call waits until the application is idle, since their code isn't
 * urgent.
 */
export const countTraffic = (count: (store: TrafficStatsStore) => void): void => void load().then(count, () => {})
