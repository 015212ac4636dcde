import { memoizeAsync } from '#/utils/async_tasks'
import { whenIdle } from '#/utils/wait'
import type { TrafficStatsStore } from './traffic_stats_store'

const load = memoizeAsync(async () => {
  await whenIdle()
  return (await import('./traffic_stats_store')).trafficStatsStore
})

/** Calls back with the traffic statistics once the application is idle: loading their code isn't urgent. */
export const countTraffic = (count: (store: TrafficStatsStore) => void): void => void load().then(count, () => {})
