import { router } from '#/router/app_router'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { PlacePicker } from './place_picker'
import { type NamedPlace, postPlaceProvider } from './post_place'

/** Shows the place of the new post. A tap opens a map to change it. */
export function PlaceRow() {
  const { place, address } = useWatch(postPlaceProvider())
  const choose = async () => {
    const chosen = await router.push<NamedPlace>(<PlacePicker start={place} />)
    if (chosen) postPlaceProvider().choose(chosen)
  }
  return (
    <button className="flex min-h-44 w-full items-center gap-8 text-start sp-15" onClick={choose}>
      <AssetGenImage src="assets/images/dynamic_icon_map.webp" className="w-20 shrink-0" />
      <span dir="auto" className="line-clamp-5 grow">
        {address || (
          // A place without a name can be posted, too.
          <span className="text-white/60">{tr(place ? 'Unnamed location' : 'Location not obtained')}</span>
        )}
      </span>
      <AssetGenImage src="assets/images/icon_morearrow.webp" className="size-16 shrink-0" matchTextDirection />
    </button>
  )
}
