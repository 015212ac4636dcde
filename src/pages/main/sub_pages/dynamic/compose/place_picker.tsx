import { useEffect, useState } from 'react'
import { showPositionError } from '#/pages/main/sub_pages/dynamic/map/show_position_error'
import { type Place, position } from '#/platform/position'
import { usePage } from '#/router/page_stack'
import { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoFailedLine } from '#/widgets/list_view/vomo_failed_widget'
import { MapView } from '#/widgets/map/map_view'
import { type KnownPlace, places } from '#/widgets/map/places'
import { SearchBarWidget } from '#/widgets/text/vomo_search_bar_widget'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import type { NamedPlace } from './post_place'

/**
 * First centre of the map if the user's position is unknown. With the zoom `FAR`, the map then shows most countries
 * where Vomo is available.
 */
const DEFAULT_CENTRE: Place = { latitude: 27, longitude: 38 }
const [CLOSE, FAR] = [16, 3]

/** Places near a position, for the list below the map. With a `query`, the results of a search around it instead. */
class FoundPlaces extends AsyncStateObject<readonly KnownPlace[]> {
  constructor(
    readonly latitude: number,
    readonly longitude: number,
    readonly query: string,
  ) {
    super()
  }

  build(): Promise<readonly KnownPlace[]> {
    return this.query ? places.search(this.query, this) : places.near(this)
  }
}
const foundPlacesProvider = FoundPlaces.provider('foundPlacesProvider')

/**
 * Page where the user chooses a place: on the map, from a list of nearby places, or by a search. Closes with the chosen
 * place.
 */
export function PlacePicker({ start }: { start: Place | undefined }) {
  const page = usePage()
  const [goal, setGoal] = useState(start ?? DEFAULT_CENTRE)
  const [zoom, setZoom] = useState(start ? CLOSE : FAR)
  const [centre, setCentre] = useState(goal)
  const [address, setAddress] = useState<string>()
  const [query, setQuery] = useState('')
  const list = foundPlacesProvider(centre.latitude, centre.longitude, query)
  const { value: found, error } = useWatch(list)

  useEffect(() => {
    let isOver = false
    setAddress(undefined)
    const told = places.addressAt(centre).catch(() => '')
    void told.then((address) => isOver || setAddress(address))
    return () => {
      isOver = true
    }
  }, [centre])

  const choose = (chosen: NamedPlace) => page.close(chosen)
  const locate = async () => {
    setGoal(await position.current())
    setZoom(CLOSE)
  }
  return (
    <VomoCommonBGView>
      <header className="flex shrink-0 items-center ps-10 pt-safe">
        <VomoBackButton />
        <div className="min-w-0 grow py-8 *:ms-8">
          <SearchBarWidget
            hint={tr('Search for a building, street or ...')}
            onChanged={(text) => text || setQuery('')}
            onSubmitted={(text) => setQuery(text.trim())}
          />
        </div>
      </header>
      <div className="relative min-h-0 grow">
        <MapView centre={goal} zoom={zoom} onRest={({ centre }) => setCentre(centre)} />
        <span className="pointer-events-none absolute inset-0 m-auto size-28 -translate-y-18 rotate-45 rounded-full rounded-br-none border-3 border-white bg-main-primary" />
        <VomoIconButton
          icon="assets/images/dynamic_map_permisson.webp"
          label={tr('Locate me button')}
          className="absolute! end-16 bottom-16 size-44"
          onClick={() => void locate().catch(showPositionError)}
        />
      </div>
      <section className="flex h-[45%] shrink-0 flex-col items-center gap-12 rounded-t-w-24 pt-16">
        <p dir="auto" className="line-clamp-2 shrink-0 px-16 text-center font-semibold sp-16">
          {address === undefined ? tr('Finding place...') : address || tr('Unnamed location')}
        </p>
        <VomoGoldButton className="shrink-0" onClick={() => choose({ place: centre, address: address ?? '' })}>
          {tr('Confirm Location')}
        </VomoGoldButton>
        <div className="min-h-0 w-full grow overflow-y-auto px-16 pb-safe">
          {!query && <h2 className="py-8 text-white/60 sp-12">{tr('Nearby Places')}</h2>}
          {error !== undefined && !found && (
            <p className="py-16 text-center text-white/60">
              <VomoFailedLine onRetry={() => list.invalidate()} />
            </p>
          )}
          {found?.length === 0 && <p className="py-16 text-center text-white/60 sp-14">{tr('No results found')}</p>}
          {found?.map((known, i) => (
            <button
              key={i}
              className="flex min-h-52 w-full items-center gap-12 py-6 text-start"
              onClick={() =>
                choose({ place: known.geometry.location, address: known.address || known.name || known.vicinity || '' })
              }
            >
              <AssetGenImage src="assets/images/ic_location.webp" className="size-20 shrink-0" />
              <span className="min-w-0 grow">
                <span dir="auto" className="block truncate sp-14">
                  {known.name}
                </span>
                <span dir="auto" className="block truncate text-white/60 sp-12">
                  {known.vicinity ?? known.address}
                </span>
              </span>
            </button>
          ))}
        </div>
      </section>
    </VomoCommonBGView>
  )
}
