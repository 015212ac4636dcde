import { memo, useState } from 'react'
import type { AristocracyModel } from '#/model/me/aristocracy'
import { router } from '#/router/app_router'
import { CelebriltyTitlePageRoute, VomoAristocracyRecordPageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr, translation } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoLoadingWidget } from '#/widgets/dialogs/vomo_loading'
import { LoadFailure } from '#/widgets/list_view/loaded'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoOrnateTitle } from '#/widgets/text/vomo_ornate_title'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { aristocracyDataProvider, isOnSale, typeOf } from './aristocracy_data'
import { backgroundOf, colorsOf, panelOf, previewOf } from './grade_look'
import { PrivilegeGrid } from './privilege_grid'
import { RankBackgrounds } from './rank_backgrounds'
import { RankEmblem } from './rank_emblem'
import { VomoAristocracyBuyWidget } from './vomo_aristocracy_buy_widget'
import { VomoPrivilegePreview } from './vomo_privilege_preview'
import { VomoRewardDialog } from './vomo_reward_dialog'

/** Index of the lowest noble grade whose holders can give grades to other users: king. */
const REWARDING = 4

/**
 * Page of the nobility, with the privileges and the price of each grade. By default, it starts with the highest grade
 * that the user holds.
 */
export function VomoAristocracyPage({ initialIndex }: { initialIndex?: number | undefined }) {
  const data = aristocracyDataProvider()
  const { value: grades, isLoading } = useWatch(data)
  const level = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.aristocracyLevel ?? 1
  return (
    <div className="relative isolate flex size-full flex-col bg-[#101017] text-white">
      {grades?.length ? (
        <Grades grades={grades} initialIndex={initialIndex ?? data.ownedIndex} />
      ) : (
        <>
          <AssetGenImage
            src={backgroundOf(typeOf(initialIndex === undefined ? level : initialIndex + 1))}
            className="absolute top-0 -z-1 w-full"
          />
          <VomoSimpleAppBar titleStr={tr('Aristocracy')} noNeedBg />
          <div className="flex grow items-center justify-center">
            {isLoading ? <VomoLoadingWidget /> : <LoadFailure of={data} />}
          </div>
        </>
      )}
    </div>
  )
}

function Grades({ grades, initialIndex }: { grades: readonly AristocracyModel[]; initialIndex: number }) {
  const [index, setIndex] = useState(grades[initialIndex] ? initialIndex : 0)
  const grade = grades[index] ?? grades[0]!
  const [backgrounds] = useState(() => grades.map(({ type }) => backgroundOf(type)))
  return (
    <>
      <RankBackgrounds pictures={backgrounds} index={index} className="top-0 -z-1 w-full" />
      <VomoSimpleAppBar
        titleStr={tr('Aristocracy')}
        noNeedBg
        actions={
          <VomoIconButton
            icon="assets/images/ic_aristocracy_order.webp"
            label={tr('Aristocracy details')}
            className="size-24"
            onClick={() => router.push(VomoAristocracyRecordPageRoute())}
          />
        }
      />
      <TabBar
        tabs={grades.map(({ name }) => name)}
        index={index}
        onIndexChange={setIndex}
        className="px-4"
        tabClassName="h-48 px-12 text-white/60 sp-13 aria-selected:font-semibold aria-selected:text-[#ffc33d]"
        mark="mb-6 h-3 w-30 rounded-full bg-[#ffc33d]"
      />
      <div className="relative flex min-h-0 grow flex-col">
        <TabPager index={index} onIndexChange={setIndex}>
          {grades.map((grade) => (
            <Grade key={grade.id} grade={grade} />
          ))}
        </TabPager>
        <Entries index={index} />
      </div>
      <VomoAristocracyBuyWidget key={grade.id} grade={grade} />
    </>
  )
}

/**
 * Button to the page of celebrity titles. Kings and emperors who look at one of these two grades also see a button to
 * give grades to other users.
 */
function Entries({ index }: { index: number }) {
  const level = useWatch(myUserInfoProvider()).value?.userBaseInfo.userLevel?.aristocracyLevel ?? 0
  const { language } = translation.state
  return (
    <div className="absolute start-0 top-16 flex flex-col items-start gap-10">
      <button className="reach" onClick={() => router.push(CelebriltyTitlePageRoute())}>
        <AssetGenImage
          src={`assets/images/celebrity_title_${language}.webp`}
          alt={tr('Celebrity Badges')}
          className="h-26"
        />
      </button>
      {level > REWARDING && index >= REWARDING && (
        <button onClick={() => VomoRewardDialog.show()}>
          <AssetGenImage
            src={`assets/images/aristocracy_reward_${language}.webp`}
            alt={tr('Reward')}
            className="h-36"
          />
        </button>
      )}
    </div>
  )
}

const Grade = memo(({ grade }: { grade: AristocracyModel }) => (
  <div className={`grow overflow-y-auto ${isOnSale(grade) ? '' : 'opacity-60'}`} style={colorsOf(grade.type)}>
    <RankEmblem icon={grade.iconUrl} film={grade.mp4Url} />
    <section className="relative flex flex-col items-center pt-64 pb-30">
      <AssetGenImage src={panelOf(grade.type)} className="absolute top-0 w-full" />
      <VomoPrivilegeTitle grade={grade} />
      <PrivilegeGrid
        of={grade.privileges}
        onTap={(privilege) =>
          VomoPrivilegePreview.show(grade.privileges, privilege, {
            colors: colorsOf(grade.type),
            icon: grade.iconUrl,
            background: previewOf(grade.type),
          })
        }
      />
    </section>
  </div>
))

function VomoPrivilegeTitle({ grade }: { grade: AristocracyModel }) {
  const line = 'h-2 w-26 from-(--light) to-transparent'
  return (
    <header className="relative flex w-full flex-col items-center gap-12 pb-24">
      <VomoOrnateTitle className="min-h-44 pt-8 font-bold text-(--heading) sp-16">
        {tr('Exclusive privilege')}
      </VomoOrnateTitle>
      <p className="flex items-center gap-8 text-(--light) sp-12">
        <i className={`${line} bg-linear-to-l rtl:bg-linear-to-r`} />
        <span dir="ltr">
          {grade.activeCount}
          <span className="opacity-60">/{grade.privileges.length}</span>
        </span>
        <i className={`${line} bg-linear-to-r rtl:bg-linear-to-l`} />
      </p>
    </header>
  )
}
