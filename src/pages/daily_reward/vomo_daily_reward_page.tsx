import { type UIEvent, useState } from 'react'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoRefresh } from '#/widgets/list_view/vomo_refresh'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { missionInfoProProvider } from './mission_info_pro'
import { signUpInfoProvider } from './sign_up_provider'
import { VomoMissionItem } from './vomo_mission_item'
import { SignUpDays } from './vomo_sign_up_item'
import { checkIn } from './vomo_sign_up_widget'
import { VomoTitleBoxWidget } from './vomo_title_box_widget'

const panel = 'rounded-w-8 bg-linear-to-b from-[#33201e] to-[#422e22]'

/** Page with the daily check-in and the missions. */
export function VomoDailyRewardPage() {
  const { value: info } = useWatch(signUpInfoProvider())
  const [isScrolled, setScrolled] = useState(false)
  const [isChecking, setChecking] = useState(false)
  const follow = ({ target }: UIEvent) => {
    const { scrollTop, clientWidth } = target as HTMLElement
    setScrolled(scrollTop > (44 * clientWidth) / 375)
  }
  const check = async () => {
    setChecking(true)
    await checkIn().finally(() => setChecking(false))
  }
  return (
    <VomoCommonBGView>
      <div
        className={`absolute inset-x-0 top-0 z-1 pt-safe transition-colors duration-200 ${isScrolled ? 'bg-white text-black/90' : ''}`}
      >
        <div className="flex h-56 items-center px-10">
          <VomoBackButton className={isScrolled ? 'size-36 brightness-0' : 'size-36'} />
          {isScrolled && <span className="px-8 font-semibold sp-16">{tr('Daily Reward')}</span>}
        </div>
      </div>
      <div className="flex size-full flex-col" onScrollCapture={follow}>
        <VomoRefresh
          onRefresh={() => Promise.all([signUpInfoProvider().fetchLatest(), missionInfoProProvider().fetchLatest()])}
        >
          <header className="relative isolate shrink-0 pt-safe">
            <AssetGenImage
              src="assets/images/daily_reward_page_head_bg.webp"
              matchTextDirection
              className="absolute inset-0 -z-1 size-full object-cover object-bottom"
            />
            <div className="mt-56 h-114 ps-24">
              <h1 className="bg-linear-to-b from-white to-[#ffe14d] bg-clip-text font-bold text-transparent sp-30">
                {tr('Daily Reward')}
              </h1>
              <p className="max-w-210 leading-tight sp-16">{tr('Receive your rewards every day')}</p>
            </div>
          </header>
          <div
            className="relative -mt-24 grow rounded-t-w-24 bg-cover pb-safe"
            style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
          >
            <VomoTitleBoxWidget
              title={
                info?.listModel
                  ? tr('Check-in {} continuous days', info.listModel.continuousDays)
                  : tr('Daily Check-in')
              }
            >
              <div className={`flex min-h-276 flex-col gap-8 p-12 ${panel}`}>
                <SignUpDays />
              </div>
              {(isChecking || !info?.signedToday) && ( // keeps its space until the rewards are closed
                <VomoPictureButton
                  picture="assets/images/sign_up_big_btn_bg.webp"
                  className={`mx-auto mt-14 block h-48 w-215 text-on-gold sp-14 ${info?.listModel && !info.signedToday ? '' : 'invisible'}`}
                  onClick={check}
                >
                  {tr('Check In')}
                </VomoPictureButton>
              )}
            </VomoTitleBoxWidget>
            <div className={`mx-12 mt-14 mb-12 ${panel}`}>
              <Loaded of={missionInfoProProvider()} loading={<i />}>
                {(groups) =>
                  groups.map(({ missionType, typeDesc, missionInfos }) => (
                    <VomoTitleBoxWidget key={missionType} title={typeDesc}>
                      <ul>
                        {missionInfos.map((mission) => (
                          <VomoMissionItem key={mission.missionId} mission={mission} text={mission.missionDesc} />
                        ))}
                      </ul>
                    </VomoTitleBoxWidget>
                  ))
                }
              </Loaded>
            </div>
          </div>
        </VomoRefresh>
      </div>
    </VomoCommonBGView>
  )
}
