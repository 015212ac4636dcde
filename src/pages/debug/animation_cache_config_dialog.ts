import { bytesPoolConfig } from '#/services/cache_manager/vomo_bytes_pool'
import { showLiveConfig, wholeNumber } from './live_config'

type Limit = keyof typeof bytesPoolConfig

const limit = (name: Limit, before: string, after: string) => ({
  title: [before, after] as const,
  read: () => bytesPoolConfig[name],
  write: (text: string) => {
    bytesPoolConfig[name] = wholeNumber(text)
  },
})

/** Lets developers change the limits of the animations that are cached in memory. */
export const AnimationCacheConfigDialog = {
  show: () =>
    showLiveConfig([
      limit('maxMemoryMb', '最大内存缓存：', 'MB'),
      limit('maxCount', '最大内存缓存数量：', '个'),
      limit('maxIdleMinutes', '缓存动画过期时间：', '分钟'),
    ]),
}
