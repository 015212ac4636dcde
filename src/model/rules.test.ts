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
import { BadgeModel } from './me/badge'
import { BaseUserInfo } from './me/base_user_info'
import { splitMention, withMention } from './room/mention'
import { RocketGameModel } from './room/rocket_game'

const rose = new GiftModel({ id: 101, cornerMark: '', icon: '', levelType: 1, name: 'Rose', price: 1, isCombo: 1 })
translation.state = { language: 'en', texts: { 'x{} days': english['x{} days'] } }

test('texts of a system message may be missing; without any text the result is null', () => {
  expect(LanguageInfo.mayfromJson({ en: 'Hello' })).toMatchObject({ en: 'Hello', ar: '', tr: '', id: '' })
  expect(LanguageInfo.mayfromJson({})).toBeNull()
  expect(() => LanguageInfo.mayfromJson({ ar: 5 })).toThrow('LanguageInfo.ar: expected string')
})

test('in the settings from the server, audioMinBytes must be an integer', () => {
  const reply = { isVersionAuditing: false, newBie: false, sendGiftByOneself: true }
  expect(() => ClientInitRes.fromJson({ ...reply, audioMinBytes: 300.5 })).toThrow('ClientInitRes.audioMinBytes')
})

test('tabs of the gift panel are split into pages of eight gifts, and an empty tab has one page', () => {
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
])('with the configuration %j, a gift can be sent in the quantities %j', (defaultGiftNumConfig, counts) =>
  expect(rose.copyWith({ defaultGiftNumConfig }).counts).toEqual(counts),
)

test.each([
  [0, 0],
  [2, 1],
  [9, 1],
])('if the user has reached stage %i of a badge with two stages, the one at index %i is shown', (currentStage, index) =>
  expect(BadgeModel.fromJson({ id: '1', currentStage, medalStages: [{}, {}] }).stageIndex).toBe(index),
)

test('start and end times of parties are in UTC', () => {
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
])('the reward %j has the label "%s"', (reward, label) =>
  expect(new RewardPackResourceVORewardPackResourceModel({ resourceId: 1, ...reward }).label).toBe(label),
)

test.each([0, 3, -5, 11])('a birthday is the right date if the time zone of the server is UTC%d', (zone) => {
  const birth = Date.UTC(1990, 4, 1) - zone * 3_600_000
  expect(new BaseUserInfo({ uid: 7, nick: 'Ann', gender: 2, birth }).birthday).toBe('1990-05-01')
})

test('an album that is not full starts with the tile for adding a photo', () => {
  const photo = new PrivatePhoto({ id: 5, uid: 1, photoUrl: '/a', status: 2, createTime: '', updateTime: '', sort: 3 })
  const tiles = (photoMaxAmount: number) =>
    MeAlbumModel.tilesOf(new MePhotoModel({ privatePhotoVOS: [photo], photoMaxAmount })).map(({ id }) => id)
  expect([tiles(1), tiles(2)]).toEqual([[5], [0, 5]])
})

test('a big win from a response can be converted to the format of a push', () => {
  const shown = GameBigWinShowModel.fromJson({ status: 1, gameBigWinInfoVO: { gameBigWinId: '7', curRound: 3 } })
  expect(shown.toPush()).toMatchObject({ gameBigWinId: '7', curRound: 3, status: 1, showScreen: null })
  expect(GameBigWinShowModel.fromJson({ status: 2 }).toPush()).toMatchObject({ gameBigWinId: null, status: 2 })
})

test('the first "@nick" in a text becomes a mention, and the rest of the text stays the same', () => {
  const ann = new BaseUserInfo({ uid: 7, nick: 'Ann $&', gender: 2 })
  const sent = withMention('Hi @Ann $&, @Ann $&!', ann)
  expect(sent).toBe('Hi </user_nike>{"userNike":"Ann $&","userUid":"7"}</user_nike>, @Ann $&!')
  expect(splitMention(sent)).toEqual({ before: 'Hi ', nick: 'Ann $&', uid: 7, after: ', @Ann $&!' })
  expect(withMention('Hi Ann', ann)).toBe('Hi Ann')
})

test.each(['Hello', 'one </user_nike> mark', 'I </user_nike>typed</user_nike> this', '</user_nike>5</user_nike>'])(
  '"%s" contains no mention',
  (msg) => expect(splitMention(msg)).toBeNull(),
)

test.each([
  [{ showStatus: 2, level: 3 }, 3],
  [{ showStatus: 3, level: 9 }, 6],
  [{ showStatus: 3 }, 1],
  [{ showStatus: 1, level: 3 }, undefined],
  [{}, undefined],
])('lists show a rocket with %j as picture %s', (rocket, picture) =>
  expect(RocketGameModel.fromJson({ roomId: '500', roomUid: 1001, ...rocket }).picture).toBe(picture),
)
