import { expect, test } from 'vitest'
import english from '#/translations/en.json'
import { translation } from '#/utils/translate'
import { ClientInitRes } from './common/client_init'
import { LanguageInfo } from './common/language_info'
import { GiftModel, GiftPanelWrapper, TabGiftModel } from './gift/gift'
import { GameBigWinShowModel } from './home/game_big_win'
import { GamePartyModel } from './home/game_party'
import { RewardPackResourceVORewardPackResourceModel } from './home/gift_package'
import { MeAlbumModel, MePhotoModel, PrivatePhoto } from './me/album'
import { BaseUserInfo } from './me/base_user_info'
import { splitMention, withMention } from './room/mention'
import { RocketGameModel } from './room/rocket_game'

const rose = new GiftModel({ id: 101, cornerMark: '', icon: '', levelType: 1, name: 'Rose', price: 1, isCombo: 1 })
translation.state = { language: 'en', texts: { 'x{} days': english['x{} days'] } }

test('the texts of a system message may be missing, and nothing makes none', () => {
  expect(LanguageInfo.mayfromJson({ en: 'Hello' })).toMatchObject({ en: 'Hello', ar: '', tr: '', id: '' })
  expect(LanguageInfo.mayfromJson({})).toBeNull()
  expect(() => LanguageInfo.mayfromJson({ ar: 5 })).toThrow('LanguageInfo.ar: text wanted')
})

test('the start-up reply refuses a fraction of a byte', () => {
  const reply = { isVersionAuditing: false, newBie: false, sendGiftByOneself: true }
  expect(() => ClientInitRes.fromJson({ ...reply, audioMinBytes: 300.5 })).toThrow('ClientInitRes.audioMinBytes')
})

test('tabs of gifts are cut into pages of eight, and an empty one keeps a page', () => {
  const tabs = [0, 8, 9].map(
    (count, tabId) => new TabGiftModel({ tabId, tab: `${count}`, giftInfoDTOS: Array(count).fill(rose) }),
  )
  const { tabList, tabKeepIndex, giftList } = GiftPanelWrapper.of([
    ...tabs,
    new TabGiftModel({ tabId: 3, tab: 'none' }),
  ])
  expect(tabList).toEqual(['0', '8', '9', 'none'])
  expect(tabKeepIndex).toEqual([0, 1, 2, 4])
  expect(giftList.map(({ tabId, giftInfoDTOS }) => [tabId, giftInfoDTOS?.length])).toEqual([
    [0, 0],
    [1, 8],
    [2, 8],
    [2, 1],
    [3, 0],
  ])
})

test.each([
  [null, [1, 8, 18, 888]],
  [' , ', [1, 8, 18, 888]],
  ['1, 10,,99 ', [1, 10, 99]],
  ['0, -5, many, 1.5, 520', [520]],
])('a gift set to %j is offered in %j', (defaultGiftNumConfig, counts) =>
  expect(rose.copyWith({ defaultGiftNumConfig }).counts).toEqual(counts),
)

test('party times are UTC', () => {
  const times = { beginTime: '2026-03-01 18:30:00', endTime: '2026-03-01 20:00:00' }
  const party: GamePartyModel = Object.assign(Object.create(GamePartyModel.prototype), times)
  expect(party.beginsAt).toBe(Date.UTC(2026, 2, 1, 18, 30))
  expect(party.endsAt).toBe(Date.UTC(2026, 2, 1, 20))
})

test.each([
  [{ goodsConsumeType: 1, amount: 3 }, 'x3'],
  [{ goodsConsumeType: 2, durationType: 1 }, 'Permanent'],
  [{ goodsConsumeType: 2, durationMillis: 604_800_000 }, 'x7 days'],
  [{ goodsConsumeType: 2, durationMillis: 86_400_000 }, 'x1 day'],
  [{ goodsConsumeType: 2, durationMillis: 86_399_999 }, 'x0 days'],
  [{ goodsConsumeType: 2 }, 'x0 days'],
])('the reward %j is labelled %s', (reward, label) =>
  expect(new RewardPackResourceVORewardPackResourceModel({ resourceId: 1, ...reward }).label).toBe(label),
)

test.each([0, 3, -5, 11])('a birthday is the same day everywhere if the server counts from UTC%d', (zone) => {
  const birth = Date.UTC(1990, 4, 1) - zone * 3_600_000
  expect(new BaseUserInfo({ uid: 7, nick: 'Ann', gender: 2, birth }).birthday).toBe('1990-05-01')
})

test('an album with room for more starts with a tile to add a photo', () => {
  const photo = new PrivatePhoto({ id: 5, uid: 1, photoUrl: '/a', status: 2, createTime: '', updateTime: '', sort: 3 })
  const tiles = (photoMaxAmount: number) =>
    MeAlbumModel.tilesOf(new MePhotoModel({ privatePhotoVOS: [photo], photoMaxAmount })).map(({ id }) => id)
  expect([tiles(1), tiles(2)]).toEqual([[5], [0, 5]])
})

test('a big win that was asked for becomes the one that is pushed', () => {
  const shown = GameBigWinShowModel.fromJson({ status: 1, gameBigWinInfoVO: { gameBigWinId: '7', curRound: 3 } })
  expect(shown.toPush()).toMatchObject({ gameBigWinId: '7', curRound: 3, status: 1, showScreen: null })
  expect(GameBigWinShowModel.fromJson({ status: 2 }).toPush()).toMatchObject({ gameBigWinId: null, status: 2 })
})

test('the first "@nick" of a text becomes a mention, and what stands around it stays', () => {
  const ann = new BaseUserInfo({ uid: 7, nick: 'Ann $&', gender: 2 })
  const sent = withMention('Hi @Ann $&, @Ann $&!', ann)
  expect(sent).toBe('Hi </user_nike>{"userNike":"Ann $&","userUid":"7"}</user_nike>, @Ann $&!')
  expect(splitMention(sent)).toEqual({ before: 'Hi ', nick: 'Ann $&', uid: 7, after: ', @Ann $&!' })
  expect(withMention('Hi Ann', ann)).toBe('Hi Ann')
})

test.each(['Hello', 'one </user_nike> mark', 'I </user_nike>typed</user_nike> this', '</user_nike>5</user_nike>'])(
  '"%s" mentions nobody',
  (msg) => expect(splitMention(msg)).toBeNull(),
)

test.each([
  [{ showStatus: 2, level: 3 }, 3],
  [{ showStatus: 3, level: 9 }, 6],
  [{ showStatus: 3 }, 1],
  [{ showStatus: 1, level: 3 }, undefined],
  [{}, undefined],
])('lists show a rocket of %j with picture %s', (rocket, picture) =>
  expect(RocketGameModel.fromJson({ roomId: '500', roomUid: 1001, ...rocket }).picture).toBe(picture),
)
