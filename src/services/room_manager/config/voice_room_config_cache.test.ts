import { afterEach, expect, test, vi } from 'vitest'
import { ConfigApi } from '#/services/api/config_api'
import { StateObject } from '#/state/state_object'
import { voiceRoomConfigCacheProvider } from './voice_room_config_cache'

const configure = vi.spyOn(ConfigApi, 'getConfigId')
afterEach(StateObject.reset)

const length = () => voiceRoomConfigCacheProvider().roomScreenMsgMaxLength
async function load(config: string) {
  configure.mockResolvedValue(config)
  voiceRoomConfigCacheProvider().invalidate()
  await voiceRoomConfigCacheProvider().future
}

test.each([
  ['{"roomScreenMsgMaxLength": 50}', 50],
  ['{"roomScreenMsgMaxLength": "80"}', 80],
  ['{"roomScreenMsgMaxLength": 120.7}', 120],
  ['{"roomScreenMsgMaxLength": 0.5}', 100],
  ['{"roomScreenMsgMaxLength": -5}', 100],
  ['{"roomScreenMsgMaxLength": "abc"}', 100],
  ['{"roomScreenMsgMaxLength": true}', 100],
  ['{}', 100],
  ['[50]', 100],
  ['null', 100],
])('with the configuration %s, the chat keeps %i messages', async (config, expected) => {
  await load(config)
  expect(length()).toBe(expected)
})

test('a failed load is repeated by the next read, and a loaded value is kept after a failure', async () => {
  await load('')
  configure.mockResolvedValue('{"roomScreenMsgMaxLength": 30}')
  expect(length()).toBe(100)
  await vi.waitFor(() => expect(length()).toBe(30))
  await load('{')
  expect(length()).toBe(30)
})
