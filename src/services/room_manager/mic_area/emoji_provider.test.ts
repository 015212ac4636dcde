// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { type AristocracyInfo, FaceModel } from '#/model/room/face'
import { CommonApi } from '#/services/api/common_api'
import '#/testing/test_peer'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { faceListDataProProvider } from './emoji_provider'

const face = (id: number) => FaceModel.fromJson({ id, type: 1, staticPic: '', dynamicPic: '', sort: 0 })

test('the faces for a noble title are unlocked as soon as the user has that title', async () => {
  const me = myUserInfoProvider()
  me.listen()
  const user = await me.future
  const { userBaseInfo } = user
  const noble = face(1).copyWith({ aristocracyInfo: { aristocracyLevel: 2 } as AristocracyInfo })
  const isLocked = (aristocracyLevel: number) => {
    const userLevel = userBaseInfo.userLevel!.copyWith({ aristocracyLevel })
    me.value = user.copyWith({ userBaseInfo: userBaseInfo.copyWith({ userLevel }) })
    return faceListDataProProvider().isLocked(noble)
  }
  expect([isLocked(1), isLocked(2), faceListDataProProvider().isLocked(face(2))]).toEqual([true, false, false])
})

test('an unknown face makes the list reload, but only once for each face', async () => {
  const faces = faceListDataProProvider()
  faces.listen()
  const [group] = await faces.future
  const load = vi.spyOn(CommonApi, 'getFaceList')
  load.mockResolvedValueOnce([group!.copyWith({ expressionInfoDTOS: [face(77)] })])
  expect((await faces.findNew(JSON.stringify(face(77))))?.id).toBe(77)
  load.mockResolvedValue([])
  for (let i = 0; i < 3; i++) expect(await faces.findNew(JSON.stringify(face(78)))).toBeUndefined()
  expect(load).toHaveBeenCalledTimes(2)
})
