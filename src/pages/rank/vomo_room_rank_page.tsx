import { tr } from '../../utils/translate'
import { VomoBottomSheetDialog } from '../../widgets/vomo_bottom_sheet_dialog'

/** Shows who has given most in a room, or with index 1 who got most. */
export const showRoomRank = (_roomId: string, index: number) =>
  void VomoBottomSheetDialog.show(null, index ? tr('Profit Rank') : tr('Contribution Ranking'), 'h-300')
