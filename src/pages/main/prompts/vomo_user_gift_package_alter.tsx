import { useState } from 'react'
import type { GiftPackageUserModel, RewardPackResourceVORewardPackResourceModel } from '#/model/home/gift_package'
import { overlay } from '#/overlay/overlay'
import { strategyPushControllerProvider } from '#/services/strategy_push/strategy_push_controller'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'

/** Dialog with the welcome gifts of a new user. The server has booked them already, so "Claim" sends no request. */
export const VomoUserGiftPackageAlter = {
  show: (pack: GiftPackageUserModel) =>
    overlay.show(
      (close) => (
        <Package
          rewards={pack.resourceVOList ?? []}
          onDone={() => {
            close()
            void strategyPushControllerProvider().triggerUserInRoomTimer()
          }}
        />
      ),
      { tag: 'VomoUserGiftPackageAlter', clickMaskDismiss: false, backDismiss: false },
    ),
}

type Reward = RewardPackResourceVORewardPackResourceModel

/** Number of rewards that fit into the dialog without scrolling. */
const VISIBLE_REWARDS = 6
/** Titles with more characters than this get a smaller font, to fit on one line. */
const LONG_TITLE = 14

function Package({ rewards, onDone }: { rewards: readonly Reward[]; onDone: () => void }) {
  const [isClaimed, setIsClaimed] = useState(false)
  const title = isClaimed ? tr('Bonus claimed') : tr('Newbie Bonus')
  return (
    <div
      className="flex h-418 w-302 flex-col items-center bg-[length:100%_100%] px-26 pt-28 pb-20 text-white"
      style={{ backgroundImage: 'url(assets/images/gift_package_claim.webp)' }}
    >
      <h2
        className={`-mx-16 flex h-45 items-center whitespace-nowrap bg-linear-to-b from-white to-[#ffd9a0] bg-clip-text font-black text-transparent ${title.length > LONG_TITLE ? 'sp-22' : 'sp-30'}`}
      >
        {title}
      </h2>
      <p className="mt-8 line-clamp-3 h-54 whitespace-pre-line text-center sp-12">
        {isClaimed
          ? `${tr('Items have been stored in the backpack.')}\n${tr('Sending gifts can make you easier to meet friends')}`
          : `${tr('Welcome to Vomo')} \n${tr('Start your game socialization journey')}!`}
      </p>
      <div className="relative mt-8 h-162 w-248">
        <ul className="grid size-full grid-cols-3 content-start justify-items-center gap-10 overflow-y-auto after:col-span-full after:h-24 after:content-['']">
          {rewards.map((reward) => (
            <RewardTile key={reward.resourceId} reward={reward} isClaimed={isClaimed} />
          ))}
        </ul>
        {rewards.length > VISIBLE_REWARDS && (
          <AssetGenImage
            src="assets/images/gift_package_mask.webp"
            className="pointer-events-none absolute inset-x-0 bottom-0 h-50 w-full"
          />
        )}
      </div>
      {isClaimed ? (
        <button
          className="mt-auto h-56 w-247 rounded-full bg-white font-semibold text-[#a03c00] sp-16"
          onClick={onDone}
        >
          {tr('Go to make friends')}
        </button>
      ) : (
        <button
          className="mt-auto h-59 w-250 bg-[length:100%_100%] font-semibold transition-[scale] sp-16 active:scale-97"
          style={{ backgroundImage: 'url(assets/images/gift_package_btnbg.webp)' }}
          onClick={() => setIsClaimed(true)}
        >
          {tr('Claim')}
        </button>
      )}
    </div>
  )
}

const RewardTile = ({ reward, isClaimed }: { reward: Reward; isClaimed: boolean }) => (
  <li className="flex size-76 flex-col items-center justify-center gap-4 rounded-w-12 bg-white/20">
    <span className="relative">
      <span className={isClaimed ? 'opacity-50' : ''}>
        <VomoNetworkImage src={reward.prizeIcon} size={40} fit="contain" />
      </span>
      {isClaimed && (
        <AssetGenImage src="assets/images/ic_fill_complete.webp" className="absolute -end-8 -bottom-4 size-24" />
      )}
    </span>
    <span className={`w-full truncate px-4 text-center sp-10 ${isClaimed ? 'opacity-50' : ''}`}>{reward.label}</span>
  </li>
)
