import type { ReactNode } from 'react'
import type { MedalLevelModel } from '#/model/me/level'
import { router } from '#/router/app_router'
import { DailyRewardPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Loaded, LoadFailureLine } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoOrnateTitle } from '#/widgets/text/vomo_ornate_title'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { type LevelKind, userLevelDataProvider, userLevelMedalDataProvider } from './level_data'
import { levelLooks } from './level_looks'
import { VomoEmpiricalValue } from './vomo_empirical_value'

/** The user's progress in one kind of level, with its badges and the ways to level up. */
export function VomoLevelTab({ kind }: { kind: LevelKind }) {
  const { background, panel, colours } = levelLooks[kind]
  const { value: level } = useWatch(userLevelDataProvider(kind))
  const isReached = ({ medalNum }: MedalLevelModel) => !!level && Number.parseInt(medalNum) <= level.currentLevel
  return (
    <div className={`relative isolate flex min-h-0 grow flex-col bg-[#0a0808] pt-safe text-(--text) ${colours}`}>
      <AssetGenImage src={background} className="absolute inset-x-0 top-0 -z-1 w-full" />
      <LevelCard kind={kind} />
      <div className="relative isolate mt-16 flex min-h-0 grow flex-col overflow-clip">
        <AssetGenImage src={panel} className="absolute inset-x-0 top-0 -z-1 w-full" />
        <div className="flex grow flex-col overflow-y-auto px-16 pt-34 pb-safe">
          <div className="relative isolate text-center">
            <VomoOrnateTitle className="font-semibold text-(--title) sp-20">{tr('Badge Reward')}</VomoOrnateTitle>
            <p className="mt-8 sp-12">{tr('Higher level, more attractive badge')}</p>
          </div>
          <Loaded of={userLevelMedalDataProvider(kind)}>
            {(medals) => (
              <>
                <Box
                  className="mt-24"
                  band={
                    <>
                      <span className="w-1/2">{tr('Level range(Lv.)')}</span>
                      <span className="w-1/2">{tr('Level icon')}</span>
                    </>
                  }
                >
                  <ul className="py-6">
                    {medals.medalLevels.map((range, i, ranges) => (
                      <VomoLevelElement
                        key={range.medalNum}
                        range={range}
                        isCurrent={i === ranges.findLastIndex(isReached)}
                      />
                    ))}
                  </ul>
                </Box>
                <Box className="my-16" band={tr('Ways to Level Up')}>
                  {kind === 'active' && <UpgradeTask />}
                  <div className="p-16">
                    {kind === 'active' && <h3 className="mb-12 font-semibold sp-14">{tr('Level Privilege:')}</h3>}
                    <p dir="auto" className="whitespace-pre-line sp-12">
                      {medals.levelPrivileges}
                    </p>
                  </div>
                </Box>
              </>
            )}
          </Loaded>
        </div>
      </div>
    </div>
  )
}

/** Card with the user and their progress to the next level. */
function LevelCard({ kind }: { kind: LevelKind }) {
  const levels = userLevelDataProvider(kind)
  const { value: level } = useWatch(levels)
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const missing = Math.max(0, (level?.nextLevelAmount ?? 0) - (level?.userCurrentLevelAmount ?? 0))
  return (
    <section className="relative isolate mx-16 mt-72 flex min-h-150 shrink-0 flex-col justify-center gap-12 px-20 py-16">
      <AssetGenImage src={levelLooks[kind].card} className="absolute inset-0 -z-1 size-full" matchTextDirection />
      <div className="flex items-center gap-16">
        <VomoAvatarWidget avatar={me?.avatar} gender={me?.gender} frame={me?.avatarWidget} size={64} />
        <div className="min-w-0">
          <div className="flex items-center gap-4">
            <span dir="auto" className="truncate font-bold text-(--title) sp-18">
              {me?.nick}
            </span>
            {level && <VomoNetworkImage src={level.icon} size={26} fit="contain" error={null} />}
          </div>
          <div className="min-h-21">
            {level ? (
              <p className="text-white sp-14">{tr('Need {} Exp to Lv.{}', missing, level.nextLevel)}</p>
            ) : (
              <LoadFailureLine of={levels} />
            )}
          </div>
        </div>
      </div>
      <VomoEmpiricalValue level={level} hasVipBonus={kind === 'wealth'} />
    </section>
  )
}

const Box = ({ className, band, children }: { className: string; band: ReactNode; children: ReactNode }) => (
  <section className={`shrink-0 overflow-clip rounded-w-12 border border-(--edge) bg-(--box) ${className}`}>
    <h3 className="flex h-52 items-center justify-center text-center font-semibold text-(--band-text) [background:var(--band)] sp-16">
      {band}
    </h3>
    {children}
  </section>
)

/** A table row with a range of levels and its badge. */
const VomoLevelElement = ({ range, isCurrent }: { range: MedalLevelModel; isCurrent: boolean }) => (
  <li
    aria-current={isCurrent}
    className="flex h-52 items-center text-center font-medium sp-12 aria-current:bg-white/10 aria-current:text-(--accent)"
  >
    <bdi className="w-1/2">Lv.{range.medalNum}</bdi>
    <span className="flex w-1/2 justify-center">
      <VomoNetworkImage src={range.medalPic} size={30} error={null} />
    </span>
  </li>
)

const UpgradeTask = () => (
  <div className="flex h-68 items-center gap-12 bg-[#93ffed]/14 px-8">
    <AssetGenImage src="assets/images/ic_active_up.webp" className="size-40" />
    <div className="min-w-0 grow">
      <h4 className="font-semibold text-white sp-12">{tr('Upgrade Task')}</h4>
      <p className="mt-4 line-clamp-2 sp-10">{tr('Complete daily tasks to get experience')}</p>
    </div>
    <button
      className="reach h-32 w-74 shrink-0 rounded-full bg-linear-to-r from-[#ffea2d] to-[#fff8b4] text-[#362a0a] sp-13"
      onClick={() => router.go(DailyRewardPageRoute())}
    >
      {tr('Go')}
    </button>
  </div>
)
