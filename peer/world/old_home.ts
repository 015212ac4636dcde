import { get, origin, page, users } from '../peer'
import { others, paged } from './moments/moments'

get('/api/banner/list', {}, () =>
  ['gifts', 'rocket', 'stars'].map((name) => ({
    picUrl: `${origin}/demo/banners/${name}.webp`,
    jumpLink: `${origin}/h5/game/`,
  })),
)
get('/api/user/getList', paged, ({ pageNum, pageSize, user }) => ({
  total: others(user).length,
  list: page(others(user), pageNum, pageSize),
}))
get('/api/user/getUserRank', {}, () => ({
  rankVOs: [...users.values()].map((user, i) => ({
    ...user,
    rankVal: Math.round(50_000 / (i + 1)),
    seqNo: i + 1,
    country: user.countryCode,
  })),
  countdown: 3600,
}))
