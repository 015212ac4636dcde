import { router } from '../../../../../router/app_router'
import { BadgePageRoute } from '../../../../../router/routes'
import { useWatch } from '../../../../../state/use_state_object'
import { tr } from '../../../../../utils/translate'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoNetworkImage } from '../../../../../widgets/network_image'
import { myBadgeListStateProvider } from './my_badge_list_state'

/** The badges of a user, on his homepage. */
export function VomoMeHomepageBadge({ uid, isOwn }: { uid: number; isOwn: boolean }) {
  const badges = useWatch(myBadgeListStateProvider(uid)).value ?? []
  return (
    <div className="px-16">
      <div className="flex h-40 items-center justify-between text-white/60 sp-12">
        <span>{tr('{} achieved', badges.length)}</span>
        {isOwn && (
          <button className="flex items-center" onClick={() => router.push(BadgePageRoute())}>
            {tr('My Badge')}
            <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16" matchTextDirection />
          </button>
        )}
      </div>
      <ul className="grid grid-cols-3 justify-items-center gap-x-32 gap-y-16">
        {badges.map(({ id, icon, medalName }) => (
          <li key={id} className="flex w-88 flex-col items-center gap-4">
            <VomoNetworkImage src={icon} size={84} error="assets/images/ic_badge_placeholder.png" />
            <span className="max-w-full truncate sp-12">{medalName}</span>
          </li>
        ))}
      </ul>
    </div>
  )
}
