import { UNKNOWN } from '#/extension/ex_int'
import { router } from '#/router/app_router'
import { BadgePageRoute } from '#/router/routes'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Loaded } from '#/widgets/list_view/loaded'
import { myBadgeListStateProvider } from './badge_lists'
import { VomoBadgeItem } from './vomo_badge_item'
import { showBadgePreviewDialog } from './vomo_badge_preview_dialog'

/** Tab of a profile page with the badges that the user has earned. */
export function VomoMeHomepageBadge({ uid, isOwn }: { uid: number; isOwn: boolean }) {
  const badges = myBadgeListStateProvider(uid)
  const count = useWatch(badges).value?.length ?? UNKNOWN
  return (
    <div className="px-16">
      <div className="flex h-40 items-center justify-between text-white/60 sp-12">
        <span>{tr('{} achieved', count)}</span>
        {isOwn && (
          <button className="flex items-center" onClick={() => router.push(BadgePageRoute())}>
            {tr('My Badge')}
            <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16" matchTextDirection />
          </button>
        )}
      </div>
      <Loaded of={badges} empty={<i />}>
        {(all) => (
          <ul className="grid grid-cols-3 gap-16">
            {all.map((achieved) => (
              <li key={achieved.id} className="grid">
                <VomoBadgeItem
                  name={achieved.medalName}
                  icon={achieved.icon}
                  size={79}
                  className="h-108 sp-12"
                  onTap={() => showBadgePreviewDialog(achieved.badge)}
                />
              </li>
            ))}
          </ul>
        )}
      </Loaded>
    </div>
  )
}
