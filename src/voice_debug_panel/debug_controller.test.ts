import { beforeEach, expect, test } from 'vitest'
import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { agoraDebugPanel } from './agora_debug_panel_controller'

beforeEach(() => agoraDebugPanel.configure(false))

test('a disabled panel records nothing, and disabling it deletes all records', () => {
  agoraDebugPanel.recordEvent('before')
  agoraDebugPanel.configure(true)
  agoraDebugPanel.recordError('17', 'no answer')
  expect(agoraDebugPanel.state).toMatchObject({
    audio: { 'last error': '17', 'error message': 'no answer' },
    events: [{ name: 'error', message: 'no answer', details: { code: '17' }, isError: true }],
  })
  agoraDebugPanel.configure(false)
  expect(agoraDebugPanel.state).toMatchObject({ audio: {}, events: [] })
})

test('the connection status is known at once, even if it was set while the panel was disabled', () => {
  vomoLongLinkDebugService.configure(false)
  vomoLongLinkDebugService.setStatus({ connectionStatus: 'connected' })
  vomoLongLinkDebugService.configure(true)
  expect(vomoLongLinkDebugService.state.connectionStatus).toBe('connected')
})

test('a push is logged by its event name, or else by its channel, and the newest 100 are kept', () => {
  vomoLongLinkDebugService.configure(true)
  for (const event of ['Old', '', 'GiftEvent']) vomoLongLinkDebugService.recordIncomingMessage(5, 'room:1', { event })
  const names = () => vomoLongLinkDebugService.state.commandLogs.map(({ name }) => name)
  expect(names()).toEqual(['GiftEvent', 'room:1', 'Old'])
  for (let i = 0; i < 98; i++) vomoLongLinkDebugService.recordIncomingMessage(5, 'room:1', {})
  expect([names().length, names().at(-1)]).toEqual([100, 'room:1'])
  expect(vomoLongLinkDebugService.state).toMatchObject({ messageCount: 101, inboundBytes: 505 })
})

test('the newest 200 events are kept, in descending order', () => {
  agoraDebugPanel.configure(true)
  for (let i = 0; i <= 200; i++) agoraDebugPanel.recordEvent(`${i}`)
  const names = agoraDebugPanel.state.events.map(({ name }) => name)
  expect([names.length, names[0], names.at(-1)]).toEqual([200, '200', '1'])
})
