import { type Close, overlay } from '#/overlay/overlay'
import { LuckyBagResultWidget } from '#/services/room_manager/lucky_bag/lucky_bag_result_dialog'
import { SpUtil } from '#/utils/sp_util'
import { tr } from '#/utils/translate'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'

const SEEN = 'send_lucky_box_first_tips'

/**
 * Explains lucky bags before the user sends the first one, and returns true at once after that. Returns false if the
 * explanation wasn't closed by the user, for example because the room was left.
 */
export async function showIntroductionOnce(): Promise<boolean> {
  if (await SpUtil.getBool(SEEN, false)) return true
  const isPassed = await new Promise<boolean>((onDismiss) => {
    void overlay.show((close) => <VomoLuckBagFirstSendDialog close={close} />, { onDismiss })
  })
  if (isPassed) void SpUtil.setBool(SEEN, true)
  return isPassed
}

const VomoLuckBagFirstSendDialog = ({ close }: { close: Close<void> }) => (
  <LuckyBagResultWidget close={close} className="h-358 w-300 from-[#e8481f] to-[#ffc94d] pt-20 pb-20 text-white">
    <h2 className="font-semibold sp-20">{tr('Introduction')}</h2>
    <div className="my-12 flex min-h-0 grow flex-col gap-8 overflow-y-auto text-start sp-14">
      <p>{tr('The Lucky Box is a powerful tool for boosting room popularity.')}</p>
      <p>{tr('By sending a Lucky Box, you can attract more people to participate in your room’s interactions.')}</p>
      <p>
        {tr(
          'If you send a Global Lucky Box, you can draw in friends outside the room to join your party, creating a lively atmosphere.',
        )}
      </p>
    </div>
    <VomoPictureButton
      picture="assets/images/btn_lucky_bag_send.webp"
      className="h-48 w-220 text-[#6e1f0c] sp-16"
      onClick={() => close()}
    >
      {tr('Submit')}
    </VomoPictureButton>
  </LuckyBagResultWidget>
)
