import { overlay } from '#/overlay/overlay'
import { ask } from '#/services/actions'
import { RoomApi } from '#/services/api/room_api'
import { PkResult } from './pk_result'

/** Loads a PK of the room by its ID, and shows the result. */
export async function showPkResult(roomId: string, pkId: string): Promise<void> {
  const pk = await ask(RoomApi.getRoomPkInfo(roomId, pkId))
  const sides = pk?.pkInfo?.pkMap ?? []
  if (sides.length < 2) return
  void overlay.show((close) => <PkResult sides={sides} close={close} />, {
    tag: 'PkResult',
    keepSingle: true,
    clickMaskDismiss: sides.length > 2,
  })
}
