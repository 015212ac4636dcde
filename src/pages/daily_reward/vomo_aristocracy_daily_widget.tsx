import type { AristocracySignInfoModel } from '#/model/me/daily_reward'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

/** Values of the reward's `source` for which there is no text beside the picture. */
const withoutReward = [2, 3, 4]

/** The extra reward for the check-in of users with a noble title. Others see a hint that they can get one. */
export function VomoAristocracyDailyWidget({ reward }: { reward: AristocracySignInfoModel | null }) {
  const isIncluded = reward?.isIncluded ?? false
  const hasWords = !withoutReward.includes(reward?.source ?? -1)
  return (
    <section className="relative isolate flex h-72 shrink-0 items-center justify-center gap-12 overflow-clip rounded-w-10 px-12">
      <AssetGenImage
        src="assets/images/sign_up_layer_aristocracy_bg.webp"
        matchTextDirection
        className="absolute inset-0 -z-1 size-full object-cover"
      />
      <AssetGenImage src="assets/images/sign_up_noble_coins.webp" className="size-60" />
      {hasWords && (
        <p className="line-clamp-2 min-w-0 grow font-medium text-[#ffe9bd] sp-13">
          {isIncluded ? tr('Aristocracy Reward') : tr('Open Aristocracy and get more gold coins')}
        </p>
      )}
      {isIncluded && <b className="text-gold-light sp-16">x{reward!.rewardVOs.amount}</b>}
    </section>
  )
}
