import { useState } from 'react'
import type { BadgeModel } from '#/model/me/badge'
import { UserWearMedal } from '#/model/me/user_details'
import { act, ask } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCheckIcon } from '#/widgets/buttons/vomo_check_icon'
import { Loaded } from '#/widgets/list_view/loaded'
import { NetworkImageWidget } from '#/widgets/network_image'
import { TabBar } from '#/widgets/tab_bar'
import { TabPager } from '#/widgets/tab_pager'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { badgeListStateProvider } from './badge_lists'
import { UserHeaderContainer } from './user_header_container'
import { VomoBadgeItem } from './vomo_badge_item'
import { showBadgePreviewDialog } from './vomo_badge_preview_dialog'
import { mostBadgesOf, wearBadgeListStateProvider, withEmptySlots } from './wear_badge_list_state'

const badgeTabs = [
  [1, 'Achievement'],
  [2, 'Gifts'],
  [3, 'Special'],
] as const

type Worn = readonly UserWearMedal[]

/** Saves which badges the user wears, and returns whether that was done. */
function save(worn: Worn): Promise<boolean> {
  const ids = worn.map(({ id }) => id)
  return act('badges', [ids], async (ids) => {
    const isSaved = await UserApi.badgeWear(ids)
    if (isSaved) await myUserInfoProvider().syncMyUserInfo()
    await wearBadgeListStateProvider().future.catch(() => {}) // it reloads after the profile
    return isSaved
  })
}

/** Page with all badges, where the user can choose which ones to wear. */
export function VomoBadgePage({ initialIndex = 0 }: { initialIndex?: number | undefined }) {
  const [index, setIndex] = useState(badgeTabs[initialIndex] ? initialIndex : 0)
  const slots = useWatch(wearBadgeListStateProvider()).value ?? []
  const places = Math.min(slots.length, mostBadgesOf(useWatch(myUserInfoProvider()).value?.userBaseInfo))
  /** Badges that the user wants to wear, while they are choosing them. Undefined at all other times. */
  const [choice, choose] = useState<Worn>()

  const end = () => choose(undefined)
  const toggle = ({ id, staticImageUrl }: Pick<BadgeModel, 'id' | 'staticImageUrl'>) => {
    const rest = choice!.filter((worn) => worn.id !== id)
    if (rest.length < choice!.length) choose(rest)
    else if (rest.length >= places) showCenterToast(tr('Badges worn to the upper limit'))
    else choose([...rest, new UserWearMedal({ id: id ?? '', icon: staticImageUrl, sortingOrder: 0 })])
  }
  return (
    <div className="relative isolate flex size-full flex-col bg-page text-white">
      <AssetGenImage src="assets/images/badge_top_bg.webp" className="absolute top-0 -z-1 w-full" />
      <VomoSimpleAppBar
        titleStr={tr('Badge')}
        noNeedBg
        onPressed={choice !== undefined && end}
        actions={
          <button
            className="reach px-6 font-semibold text-gold sp-14"
            onClick={async () => {
              if (!choice) choose(await ask(wearBadgeListStateProvider().worn()))
              else if (await save(choice)) end()
            }}
          >
            {choice ? tr('Save') : tr('Wear')}
          </button>
        }
      />
      <div className="flex h-108 shrink-0 flex-col justify-center">
        {choice ? (
          <VomoBadgeEditWidget slots={withEmptySlots(choice, places)} onTakeOff={toggle} />
        ) : (
          <UserHeaderContainer />
        )}
      </div>
      <div
        className="flex min-h-0 grow flex-col rounded-t-w-16 bg-cover"
        style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
      >
        <TabBar
          tabs={badgeTabs.map(([, title]) => tr(title))}
          index={index}
          onIndexChange={setIndex}
          tabClassName="h-48 flex-1 text-white/60 sp-14 aria-selected:font-bold aria-selected:text-gold"
          mark="mb-4 h-3 w-15 rounded-full bg-gold"
        />
        <TabPager index={index} onIndexChange={setIndex}>
          {badgeTabs.map(([type]) => (
            <BadgeContent key={type} type={type} choice={choice} onToggle={toggle} />
          ))}
        </TabPager>
      </div>
    </div>
  )
}

interface EditProps {
  slots: Worn
  onTakeOff: (badge: { id: string; staticImageUrl: string }) => void
}

const VomoBadgeEditWidget = ({ slots, onTakeOff }: EditProps) => (
  <div className="flex flex-wrap gap-10 px-16">
    {slots.map(({ id, icon }, i) =>
      id ? (
        <button
          key={id}
          aria-label={tr('Close')}
          className="size-36"
          onClick={() => onTakeOff({ id, staticImageUrl: icon })}
        >
          <NetworkImageWidget src={icon} size={34} />
          <AssetGenImage src="assets/images/backpack_preview_close.webp" className="absolute -end-4 -top-4 size-14" />
        </button>
      ) : (
        <span key={i} className="flex size-36 items-center justify-center rounded-w-8 bg-white/10">
          <AssetGenImage src="assets/images/ic_add.png" className="size-16" />
        </span>
      ),
    )}
  </div>
)

interface ContentProps {
  type: number
  choice: Worn | undefined
  onToggle: (badge: BadgeModel) => void
}

function BadgeContent({ type, choice, onToggle }: ContentProps) {
  return (
    <div className="flex grow flex-col overflow-y-auto">
      <Loaded
        of={badgeListStateProvider(type)}
        part={(badges) => (choice ? badges.filter(({ isAchieved }) => isAchieved) : badges)}
      >
        {(badges) => (
          <ul className="grid grid-cols-2 gap-12 p-16 pb-[calc(16*var(--w)+env(safe-area-inset-bottom))]">
            {badges.map((badge) => {
              const isWorn = choice?.some(({ id }) => id === badge.id)
              return (
                <li key={badge.id} className="grid">
                  <VomoBadgeItem
                    name={badge.medalName}
                    icon={badge.staticImageUrl}
                    isAchieved={badge.isAchieved}
                    expires={badge.hasExpireTime}
                    isWorn={isWorn}
                    size={100}
                    className="aspect-square rounded-w-12 bg-white/10 sp-14"
                    onTap={() => (choice ? onToggle(badge) : showBadgePreviewDialog(badge))}
                  >
                    {choice && (
                      <VomoCheckIcon selected={!!isWorn} className="absolute end-8 top-8 size-24 text-black/50" />
                    )}
                  </VomoBadgeItem>
                </li>
              )
            })}
          </ul>
        )}
      </Loaded>
    </div>
  )
}
