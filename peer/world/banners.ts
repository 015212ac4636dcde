import { int, origin, post } from '../peer'

/** Banners above the list of rooms, and on the coins page. */
const banners = () =>
  [
    ['stars', 'Vomo Stars', 'vomo:///main/rank'],
    ['rocket', 'Coin Rush', 'vomo:///main/me-wallet'],
    ['gifts', 'Gift Week', 'vomo:///main/me-store'],
  ].map(([picture, name, routeUrl], i) => ({
    id: i + 1,
    name,
    pic: `${origin}/demo/banners/${picture}.webp`,
    routeUrl,
    routeType: 1,
  }))
/** Returns banners that open web pages: the ones in a room, and the games of its lobby. */
const pages = (...pages: [cover: string, name: string, page: string, tag?: string][]) =>
  pages.map(([cover, name, page, tag], i) => ({
    id: i + 1,
    name,
    pic: `${origin}/demo/covers/${cover}.webp`,
    routeUrl: `${origin}/h5/${page}/index.html`,
    tagList: tag && [tag],
    routeType: 1,
  }))
const advertised: Record<number, () => object[]> = {
  1: banners,
  2: () => pages(['games', 'Heads or tails', 'game'], ['campfire', 'Levels', 'userlevel']),
  4: banners,
  5: () =>
    pages(
      ['games', 'Heads or tails', 'game', 'HOT'],
      ['football', 'Penalties', 'game', 'NEW'],
      ['vinyl', 'Spin', 'game'],
    ),
  6: () => pages(['party', 'Party week', 'post-activity']),
}
post('/api/resource/banner', { position: int }, ({ position }) => {
  const list = advertised[position]?.() ?? []
  return { total: list.length, list }
})
