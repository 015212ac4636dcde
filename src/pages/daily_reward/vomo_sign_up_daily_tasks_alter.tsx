import { router } from '#/router/app_router'
import { DailyRewardPageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { VomoAnimationAlter } from '#/widgets/dialogs/vomo_animation_alter'
import { Loaded } from '#/widgets/list_view/loaded'
import { missionInfoProProvider } from './mission_info_pro'
import { VomoMissionItem } from './vomo_mission_item'
import { VomoSignUpCard } from './vomo_sign_up_card'

export const showDailyTasks = () => VomoAnimationAlter.show((close) => <VomoSignUpDailyTasksAlter close={close} />)

/** Dialog with the first group of missions. */
function VomoSignUpDailyTasksAlter({ close }: { close: () => void }) {
  return (
    <VomoSignUpCard
      picture="assets/images/sign_up_task_bg.webp"
      height={430}
      className="pt-48"
      title={tr('Daily Tasks')}
      note={tr('Sign in for 7 days to get a surprise')}
      close={close}
    >
      <ul className="mt-16 mb-12 flex h-260 w-300 flex-col overflow-y-auto rounded-w-12 bg-white/14 px-10">
        <Loaded of={missionInfoProProvider()} part={([first]) => first?.missionInfos ?? []}>
          {(missions) =>
            missions.map((mission) => (
              <VomoMissionItem key={mission.missionId} mission={mission} text={mission.missionName} onClaimed={close} />
            ))
          }
        </Loaded>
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
