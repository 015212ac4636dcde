// @vitest-environment jsdom
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { VoiceRoomPageRoute } from '#/router/routes'
import { roomLuckyWheelProvider } from '#/services/room_manager/lucky_wheel/room_lucky_wheel'
import { peer } from '#/testing/test_peer'
import { VomoLuckyWheelLayer } from './vomo_lucky_wheel_layer'

const roomId = '502'

test('if the user is on another page, the lucky wheel opens when they return to the room', async () => {
  await peer.as(1003, 'POST /api/room/inRoom', { roomId, roomPasswd: '' })
  await peer.as(1003, 'POST /api/wheel/createLuckyWheel', { roomId, entryFee: 100, canParticipateNumber: 3 })
  router.go(VoiceRoomPageRoute({ roomID: roomId }))
  void router.push(<i />)
  createRoot(document.body).render(<VomoLuckyWheelLayer roomId={roomId} />)
  await vi.waitFor(() => expect(roomLuckyWheelProvider.existing(roomId)?.value).toBeTruthy())
  await new Promise(requestAnimationFrame)
  expect(overlay.state.dialogs).toEqual([])
  router.back()
  await vi.waitFor(() => expect(overlay.state.dialogs).toMatchObject([{ label: 'Lucky Wheel' }]))
})
