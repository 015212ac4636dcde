// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { DressUpType } from '#/model/me/dress_up_type'
import { peer } from '#/testing/test_peer'
import { isWorn, meBackPackDataProvider, meBackPackGiftsProvider } from './me_back_pack_data'

const BEN = 1002
const propsOf = (uid: number) =>
  peer.as<{ goodsId: number }[]>(uid, 'GET /api/backpack/prop/list', { type: DressUpType.roomBackGround })

async function openBackpack() {
  const props = meBackPackDataProvider(DressUpType.roomBackGround)
  props.listen()
  const [first, second] = (await props.future).items
  return { props, first: first!, second: second! }
}

test('only one item of each type is worn at a time', async () => {
  const { props, first, second } = await openBackpack()
  const worn = () => props.items.filter(isWorn).map(({ id }) => id)
  await props.wear(first)
  await props.wear(second)
  expect(worn()).toEqual([second.id])
  await props.wear(props.items.find(isWorn)!)
  expect(worn()).toEqual([])

  peer.script('/api/backpack/use/goods', { lose: 'reply' })
  await props.wear(first)
  expect(worn()).toEqual([first.id])
  peer.script('/api/backpack/use/goods', { code: 4054, message: 'Not for you' })
  expect(await props.wear(second)).toBe(false)
  expect(worn()).toEqual([first.id])
})

test.each([
  [{ lose: 'reply' }, true],
  [{ lose: 'request' }, false],
  [{ code: 1000, message: 'No' }, false],
] as const)('after %j, the sender knows whether the item was sent', async (step, isSent) => {
  const { props, first } = await openBackpack()
  const [mine, bens] = [props.items.length, (await propsOf(BEN)).length]
  peer.script('/api/backpack/send/goods', step)
  expect(await props.sendBackpack(BEN, first.id).catch(() => false)).toBe(isSent)
  expect(props.items).toHaveLength(mine - Number(isSent))
  expect((await propsOf(BEN)).length).toBe(bens) // Ben has this item already, so only its time is extended
})

test('a gift that the server lists twice is shown once, with the total amount', async () => {
  const rose = { giftId: 101, giftName: 'Rose', icon: '', price: 1 }
  peer.script('/api/backpack/list', {
    data: [
      { ...rose, amount: 20 },
      { ...rose, giftId: 104, amount: 1 },
      { ...rose, amount: 3 },
    ],
  })
  const gifts = meBackPackGiftsProvider()
  gifts.listen()
  const { items } = await gifts.future
  expect(items.map(({ giftId, amount }) => [giftId, amount])).toEqual([
    [101, 23],
    [104, 1],
  ])
})
