import { afterEach, expect, test } from 'vitest'
import { agoraDebugPanel } from './agora_debug_panel_controller'

afterEach(() => agoraDebugPanel.configure(false))

test('while it is off it keeps nothing, and what it kept is gone', () => {
  agoraDebugPanel.recordEvent('before')
  agoraDebugPanel.configure(true)
  agoraDebugPanel.recordError('17', 'no answer')
  expect(agoraDebugPanel.state).toMatchObject({
    audio: { 'last error': '17', 'error message': 'no answer' },
    events: [{ name: '17', message: 'no answer', isError: true }],
  })
  agoraDebugPanel.configure(false)
  expect(agoraDebugPanel.state).toMatchObject({ audio: {}, events: [] })
})

test('the newest 200 events stay, the last first', () => {
  agoraDebugPanel.configure(true)
  for (let i = 0; i <= 200; i++) agoraDebugPanel.recordEvent(`${i}`)
  const names = agoraDebugPanel.state.events.map(({ name }) => name)
  expect([names.length, names[0], names.at(-1)]).toEqual([200, '200', '1'])
})
