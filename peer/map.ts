import type { ServerResponse } from 'node:http'
import { districtAt, drawTile } from './city'

interface Place {
  lat: number
  lng: number
}

const sights = ['Blue Lantern Café', 'Central Station', 'Old Market', 'Rose Garden', 'Harbour Theatre', 'City Library']

const entry = (name: string, { lat, lng }: Place) => {
  const district = districtAt(lat, lng)
  return {
    name,
    vicinity: district,
    formatted_address: [name, district].filter(Boolean).join(', '),
    address_components: [{ long_name: district, short_name: district, types: ['locality', 'political'] }],
    geometry: { location: { lat, lng } },
  }
}
/** Returns the sights around a place. They are the same everywhere, and within walking distance. */
const around = ({ lat, lng }: Place) =>
  sights.map((name, i) =>
    entry(name, { lat: lat + 0.002 * Math.sin(i * 2.4) * i, lng: lng + 0.002 * Math.cos(i * 2.4) * i }),
  )

const placeOf = (written: string | null): Place => {
  const [lat = 0, lng = 0] = (written ?? '').split(',').map(Number)
  return { lat, lng }
}

/** Responses of the place search, by the last parts of the path. */
const answers: Record<string, (query: URLSearchParams) => object[]> = {
  'geocode/json': (query) => [entry('', placeOf(query.get('latlng')))],
  'place/nearbysearch/json': (query) => around(placeOf(query.get('location'))),
  'place/textsearch/json': (query) =>
    around(placeOf(query.get('location'))).filter(({ formatted_address }) =>
      formatted_address.toLowerCase().includes((query.get('query') ?? '').trim().toLowerCase()),
    ),
}

/** Serves the tiles of the map and the place search. Returns false if the path belongs to neither. */
export function serveMap(response: ServerResponse, path: string, query: URLSearchParams): boolean {
  const tile = /^\/map\/tiles\/(\d+)\/(\d+)\/(\d+)\.png$/.exec(path)
  if (tile) {
    const [zoom, column, row] = tile.slice(1).map(Number) as [number, number, number]
    response
      .writeHead(200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
      .end(drawTile(zoom, column, row))
    return true
  }
  const answer = answers[path.replace('/maps/api/', '')]
  if (!answer) return false
  const results = answer(query)
  response
    .writeHead(200, { 'content-type': 'application/json' })
    .end(JSON.stringify({ status: results.length ? 'OK' : 'ZERO_RESULTS', results }))
  return true
}
