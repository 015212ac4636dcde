import { expect, test, vi } from 'vitest'
import { camera } from '#/platform/media/camera'
import { VomoPermissionManager } from './vomo_permission_manager'

test.each([
  ['granted', true, [0, 0]],
  ['prompt', true, [1, 0]],
  ['denied', false, [0, 1]],
] as const)('if the state of the permission is "%s", the camera may be used: %s', async (permission, mayUse, calls) => {
  vi.spyOn(camera, 'permission').mockResolvedValue(permission)
  const ask = vi.spyOn(camera, 'askPermission').mockReset().mockResolvedValue(true)
  const openSettings = vi.spyOn(camera, 'openSettings').mockReset()
  const answers = [VomoPermissionManager.camera(), VomoPermissionManager.camera()]
  expect(await Promise.all(answers)).toEqual([mayUse, false])
  expect([ask.mock.calls.length, openSettings.mock.calls.length]).toEqual(calls)
})
