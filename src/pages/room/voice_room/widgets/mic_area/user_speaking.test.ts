import { afterEach, expect, test, vi } from 'vitest'
import { roomCapturedAudioProvider } from '#/services/room_manager/rtc/room_captured_audio'
import { StateObject } from '#/state/state_object'
import { userSpeakingProvider } from './user_speaking'

vi.useFakeTimers()
afterEach(StateObject.reset)

test.each([
  ['when their volume is reported as 0', [120, 0], 0],
  ['3 seconds after the last report', [120, 120], 3000],
  ['3 seconds after the last report about them, although others are still reported', [120, undefined], 1000],
])('a user counts as silent %s', (_, volumes, after) => {
  const speaking = userSpeakingProvider(5)
  speaking.listen()
  for (const volume of volumes) {
    vi.advanceTimersByTime(2000)
    roomCapturedAudioProvider().state = new Map([['6', 120], ...(volume === undefined ? [] : [['5', volume] as const])])
  }
  vi.advanceTimersByTime(Math.max(0, after - 1))
  expect(speaking.state).toBe(after > 0)
  vi.advanceTimersByTime(1)
  expect(speaking.state).toBe(false)
})
