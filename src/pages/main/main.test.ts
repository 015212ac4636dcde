// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { connectivity } from '#/platform/connectivity'
import { LongLink, longLinkProvider } from '#/services/long_link/long_link'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { lifecycleStateProvider } from '#/services/state_manager/phone/lifecycle_state'
import { trafficStatsStore } from '#/services/traffic_stats/traffic_stats_store'
import { peer } from '#/testing/test_peer'
import { mainProvider } from './main'

const configs = () => peer.requests('/api/system/config/getConfigById').map(({ body }) => JSON.parse(body).configId)

test('the main page loads the remote configuration after all services have started, and the profile at each return', async () => {
  trafficStatsStore.isEnabled = false
  vi.spyOn(connectivity, 'listen').mockReturnValue(() => {})
  longLinkProvider.override(
    class extends LongLink {
      override build() {
        return null
      }
    },
  )
  vi.spyOn(console, 'error').mockReturnValue()
  peer.script('/api/user/mine', { code: 1000 }, 9)
  const main = mainProvider()
  main.listen()
  await expect(main.future).rejects.toThrow()
  expect(configs()).toEqual([])

  peer.reset()
  myUserInfoProvider.invalidate()
  main.invalidate()
  await vi.waitFor(() =>
    expect(configs()).toEqual(
      expect.arrayContaining(['https_kpz_config', 'agora_channel_lifecycle_config', 'voice_room_config']),
    ),
  )

  const profiles = () => peer.requests('/api/user/mine').length
  const before = profiles()
  lifecycleStateProvider().state = 'inactive'
  lifecycleStateProvider().state = 'resumed'
  await vi.waitFor(() => expect(profiles()).toBe(before + 1)) // others may have changed it, for example by a present
})
