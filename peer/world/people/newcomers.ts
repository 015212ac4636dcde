import { get, origin } from '../../peer'
import { isNewcomer } from './people'

/** A welcome gift for new users. Others get null. */
get('/api/reward/pack/get', {}, ({ user }) => {
  if (!isNewcomer(user.uid)) return null
  const prize = { resourceId: 1, prizeIcon: `${origin}/demo/gifts/rose.webp`, goodsConsumeType: 1, amount: 20 }
  const frame = { resourceId: 2, prizeIcon: `${origin}/demo/props/moonlit_frame.webp`, goodsConsumeType: 2 }
  return { id: 1, deleteFlag: 0, resourceVOList: [prize, { ...frame, durationType: 2, durationMillis: 604_800_000 }] }
})
