// @vitest-environment jsdom
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { luckyBagListProvider } from '#/services/room_manager/lucky_bag/lucky_bag_list'
import { VisibilityContext } from '#/state/visibility'
import { peer } from '#/testing/test_peer'
import { VomoRoomPendantWidget } from './vomo_room_pendant'

const roomId = '502'
const observer = class {
  observe() {}
  disconnect() {}
}
vi.stubGlobal('IntersectionObserver', observer) // jsdom has none

test('the countdown of a lucky bag stops when it opens, even while another page covers the room', async () => {
  const bag = { roomId, type: 0, gold: 100, numberOfRecipients: 1, countdown: 2 }
  await peer.as(1003, 'POST /api/redPacket/push', bag)
  const root = createRoot(document.body)
  const render = (isVisible: boolean) =>
    root.render(
      <VisibilityContext value={isVisible}>
        <VomoRoomPendantWidget roomId={roomId} />
      </VisibilityContext>,
    )
  render(true)
  await vi.waitFor(() => expect(document.body.textContent).toMatch(/^100:0\d$/))
  render(false)
  await vi.waitFor(() => expect(luckyBagListProvider(roomId).value).toEqual([]), 4000)
  await vi.waitFor(() => expect(document.body.textContent).toBe(''))
  root.unmount()
})
