import type { SignUpResourceModel } from '#/model/me/daily_reward'
import { type OpenDialog, overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { PopIn } from '#/widgets/dialogs/vomo_animation_alter'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

/** Shows the rewards of a mission. */
export const VomoSignGiftAlter = {
  show: (rewards: readonly SignUpResourceModel[]): OpenDialog<void> =>
    overlay.show(
      (close) => (
        <div className="max-h-full w-343 overflow-y-auto text-center text-white">
          <h2 className="flex flex-col bg-linear-to-b from-white to-[#ffd98a] bg-clip-text font-bold text-transparent sp-28">
            <span>{tr('Rewards have been')}</span>
            <span>{tr('claimed')}</span>
          </h2>
          <ul className="mt-12 flex flex-wrap justify-center">
            {rewards.map((reward, i) => (
              <li key={i} className="flex w-140 flex-col items-center">
                <PopIn className="relative flex size-140 items-center justify-center">
                  <VomoEffectPlayer
                    src="assets/animations/sign_up_lignt.pag"
                    loop
                    className="absolute inset-0 size-full"
                  />
                  <NetworkImageWidget src={reward.prizeIcon} size={100} fit="contain" className="relative" />
                </PopIn>
                <span className="font-semibold sp-14">{reward.label}</span>
              </li>
            ))}
          </ul>
          <button
            className="mt-40 h-48 w-175 rounded-full bg-linear-to-r from-[#ff8a00] to-[#ff5c12] font-semibold sp-16"
            onClick={() => close()}
          >
            {tr('OK')}
          </button>
        </div>
      ),
      { clickMaskDismiss: false, backDismiss: false, maskColor: 'rgb(0 0 0 / 80%)' },
    ),
}
