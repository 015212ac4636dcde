import { router } from '#/router/app_router'
import { DailyRewardPageRoute } from '#/router/routes'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { missionInfoProProvider } from './mission_info_pro'
import { VomoMissionItem } from './vomo_mission_item'
import { VomoSignUpCard } from './vomo_sign_up_card'

export const showDailyTasks = () => VomoAnimationAlter.show((close) => <VomoSignUpDailyTasksAlter close={close} />)

/** The first group of missions. */
function VomoSignUpDailyTasksAlter({ close }: { close: () => void }) {
  const { value: [first] = [] } = useWatch(missionInfoProProvider())
  return (
    <VomoSignUpCard
      picture="assets/images/sign_up_task_bg.webp"
      className="h-430 pt-53"
      title={tr('Daily Tasks')}
      close={close}
    >
      <ul className="mt-21 mb-6 h-232 w-290 overflow-y-auto rounded-w-12 bg-white/14 px-10">
        {first?.missionInfos.map((mission) => (
          <VomoMissionItem key={mission.missionId} mission={mission} text={mission.missionName} onClaimed={close} />
        ))}
      </ul>
      <button
        className="reach text-[#ffe9bd] sp-14"
        onClick={() => {
          close()
          router.go(DailyRewardPageRoute())
        }}
      >
        {tr('More tasks')} <span className="inline-block rtl:-scale-x-100">{'>'}</span>
      </button>
    </VomoSignUpCard>
  )
}
