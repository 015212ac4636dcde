import type { ReactNode } from 'react'
import { UserRoomIdentity } from '#/model/room/room_info'
import { roomIdentifyProvider } from '#/services/room_manager/room_identify'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'

/** Opens a sheet for the owner and admins of a room. It closes if the user loses that role. */
export function showStaffSheet(
  roomId: string,
  title: ReactNode,
  content: ReactNode | ((close: () => void) => ReactNode),
  height = 'h-616',
): void {
  const sheet = VomoBottomFloatDialog.show(content, height, { title, showMore: false })
  const end = roomIdentifyProvider(roomId).listen(({ value }) => {
    if (value === UserRoomIdentity.audience) sheet.close()
  })
  void sheet.then(end)
}
