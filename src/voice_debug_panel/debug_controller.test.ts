import { beforeEach, expect, test } from 'vitest'
import { vomoLongLinkDebugService } from '#/services/long_link/vomo_long_link_debug_service'
import { agoraDebugPanel } from './agora_debug_panel_controller'

beforeEach(() => agoraDebugPanel.configure(false))

test('while it is off it keeps nothing, and what it kept is gone', () => {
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

test('how things stand is known from the first moment', () => {
  vomoLongLinkDebugService.configure(false)
  vomoLongLinkDebugService.stand({ connectionStatus: 'connected' })
  vomoLongLinkDebugService.configure(true)
  expect(vomoLongLinkDebugService.state.connectionStatus).toBe('connected')
})

test('an event of the long link goes by its name, else by its channel, and the newest 100 stay', () => {
  vomoLongLinkDebugService.configure(true)
  for (const event of ['Old', '', 'GiftEvent']) vomoLongLinkDebugService.recordIncomingMessage(5, 'room:1', { event })
  const names = () => vomoLongLinkDebugService.state.commandLogs.map(({ name }) => name)
  expect(names()).toEqual(['GiftEvent', 'room:1', 'Old'])
  for (let i = 0; i < 98; i++) vomoLongLinkDebugService.recordIncomingMessage(5, 'room:1', {})
  expect([names().length, names().at(-1)]).toEqual([100, 'room:1'])
  expect(vomoLongLinkDebugService.state).toMatchObject({ messageCount: 101, inboundBytes: 505 })
})

test('the newest 200 events stay, the last first', () => {
  agoraDebugPanel.configure(true)
  for (let i = 0; i <= 200; i++) agoraDebugPanel.recordEvent(`${i}`)
  const names = agoraDebugPanel.state.events.map(({ name }) => name)
  expect([names.length, names[0], names.at(-1)]).toEqual([200, '200', '1'])
})
