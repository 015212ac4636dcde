import { type MissionModel, MissionStatus } from '#/model/me/daily_reward'
import { tr } from '#/utils/translate'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { NetworkImageWidget } from '#/widgets/network_image'
import { missionInfoProProvider } from './mission_info_pro'

interface Props {
  mission: MissionModel
  text: string
  /** Called after the reward was claimed, before it is shown. Can close a dialog, for example. */
  onClaimed?: () => void
}

/** A mission with its progress, its rewards, and the button to do or to claim it. */
export function VomoMissionItem({ mission, text, onClaimed }: Props) {
  const isDone = mission.status === MissionStatus.done
  return (
    <li className="flex min-h-82 items-center py-8">
      <NetworkImageWidget src={mission.icon} size={40} fit="contain" />
      <div className="min-w-0 grow ps-8 pe-8">
        <h4 className="line-clamp-2 font-semibold sp-12">
          <bdi>{text}</bdi> <bdi className="text-[#ffd98a]">{`(${mission.rate}/${mission.taskVal})`}</bdi>
        </h4>
        <ul className="mt-4 flex flex-wrap gap-x-8">
          {mission.rewardVOs.map(({ prizeIcon, amount }, i) => (
            <li key={i} className="flex items-center gap-4 text-white/80 sp-10">
              <NetworkImageWidget src={prizeIcon} size={16} fit="contain" />x{amount}
            </li>
          ))}
        </ul>
      </div>
      {mission.isClaimed ? (
        <span className="flex h-32 w-74 shrink-0 items-center justify-center rounded-full bg-white/10 text-white/60 sp-12">
          {tr('Claimed')}
        </span>
      ) : (
        <VomoPictureButton
          picture={isDone ? 'assets/images/sign_up_claim_btn_bg.webp' : 'assets/images/sign_up_go_btn_bg.webp'}
          className={`reach h-32 w-74 sp-14 ${isDone ? 'text-white' : 'text-[#8a3500]'}`}
          onClick={() => missionInfoProProvider().didClick(mission, onClaimed)}
        >
          {isDone ? tr('Claim') : tr('Go')}
        </VomoPictureButton>
      )}
    </li>
  )
}
