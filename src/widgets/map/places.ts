import { envProvider } from '#/config/env'
import { key, list, opt, real, record, text } from '#/model/record'
import { network } from '#/platform/network'
import type { Place } from '#/platform/position'

class Point extends record('Point', { latitude: key('lat', real), longitude: key('lng', real) }) {}
class Geometry extends record('Geometry', { location: Point }) {}
class Component extends record('Component', { name: key('long_name', text), types: list(text) }) {}
/** Place from the map service, such as a shop or an address. */
export class KnownPlace extends record('KnownPlace', {
  name: opt(text),
  vicinity: opt(text),
  address: key('formatted_address', opt(text)),
  components: key('address_components', opt(list(Component))),
  geometry: Geometry,
}) {}
class Answer extends record('Answer', { status: text, results: list(KnownPlace) }) {}

/** Time after which a request to the map service is given up, in milliseconds. */
const TIMEOUT = 15_000

async function ask(path: string, question: Record<string, string>): Promise<readonly KnownPlace[]> {
  const { mapHost, mapKey } = envProvider().state
  const query = new URLSearchParams({ ...question, language: 'en', region: 'us', key: mapKey })
  const reply = await network.fetch(`${mapHost}/maps/api/${path}/json?${query}`, {
    signal: AbortSignal.timeout(TIMEOUT),
  })
  const { status, results } = Answer.fromJson(await reply.json())
  if (status !== 'OK' && status !== 'ZERO_RESULTS') throw new Error(`The map service has returned the status ${status}`)
  return results
}
const written = ({ latitude, longitude }: Place) => `${latitude},${longitude}`

/** Types of regions in the map service, from the smallest to the largest. */
const localities = ['locality', 'administrative_area_level_2', 'administrative_area_level_1', 'country']

/** Looks up places and their addresses with the map service. */
export const places = {
  /**
   * Returns the name of the town at a place. If it has none, returns the next larger region with a name, or '' if there
   * is none.
   */
  async townAt(place: Place): Promise<string> {
    const components = (await ask('geocode', { latlng: written(place) })).flatMap(({ components }) => components ?? [])
    const found = localities.map((type) => components.find(({ types }) => types.includes(type)))
    return found.find(Boolean)?.name ?? ''
  },

  async addressAt(place: Place): Promise<string> {
    return (await ask('geocode', { latlng: written(place) }))[0]?.address ?? ''
  },

  near: (place: Place) => ask('place/nearbysearch', { location: written(place), radius: '500' }),

  search: (query: string, near: Place) => ask('place/textsearch', { query, location: written(near), radius: '50000' }),
}
