import type { LuckyWheelUserInfo } from '#/model/room/lucky'
import { overlay } from '#/overlay/overlay'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

const TAG = 'LuckWheelShowResultWidget'

/** Milliseconds for which the dialog shows a player who is out. */
const OUT_DURATION = 4000
/** Milliseconds for which the dialog shows the winner. */
const WON_DURATION = 6000

/**
 * Shows which player is out. If `prize` is given, shows the player as the winner of that many coins. Does nothing while
 * an earlier result is still shown.
 */
export function showWheelResult(user: LuckyWheelUserInfo, prize?: number): void {
  if (overlay.isShowing(TAG)) return
  const { close } = overlay.show(<LuckWheelShowResultWidget user={user} prize={prize} />, {
    tag: TAG,
    label: user.nick ?? '',
  })
  setTimeout(close, prize === undefined ? OUT_DURATION : WON_DURATION)
}

function LuckWheelShowResultWidget({ user, prize }: { user: LuckyWheelUserInfo; prize: number | undefined }) {
  const hasWon = prize !== undefined
  return (
    <div className="relative flex size-375 flex-col items-center pt-194 text-white">
      <VomoEffectPlayer
        src={hasWon ? 'assets/animations/luckyWheelWiner.mp4' : 'assets/animations/luckyWheelOut.mp4'}
        loop
        className="absolute inset-0"
      />
      <div className="relative flex flex-col items-center transition-opacity delay-1000 starting:opacity-0">
        <VomoAvatarWidget avatar={user.avatar} size={60} />
        <p dir="auto" className="mt-12 max-w-180 truncate font-semibold sp-14">
          {user.nick}
        </p>
        {hasWon && (
          <p dir="ltr" className="mt-6 flex items-center gap-6 font-semibold text-[#ffea83] sp-14">
            <AssetGenImage src="assets/images/ic_others_coin.webp" className="size-18" />
            {prize}
          </p>
        )}
      </div>
    </div>
  )
}
