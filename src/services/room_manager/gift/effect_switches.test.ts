// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { VomoResLoader } from '#/services/cache_manager/vomo_res_loader'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { StateObject } from '#/state/state_object'
import { signInAs } from '#/testing/test_peer'
import {
  allEffectEnabledControllerProvider,
  carEffectEnabledControllerProvider,
  screenTopEffectEnabledControllerProvider,
  setAllEffectEnabled,
} from './effect_switches'
import { roomVehicleControllerProvider } from './room_vehicle_controller'

const switches = [
  allEffectEnabledControllerProvider,
  carEffectEnabledControllerProvider,
  screenTopEffectEnabledControllerProvider,
]
const read = () => Promise.all(switches.map((provider) => provider().future))

test('each user has their own switches, which are kept after a restart', async () => {
  expect(await read()).toEqual([true, true, true])
  setAllEffectEnabled(false)
  await carEffectEnabledControllerProvider().set(true)
  expect(await read()).toEqual([false, true, false])

  await authenticationUIDProvider().set(1002)
  expect(await read()).toEqual([true, true, true])
  await authenticationUIDProvider().set(1001)
  StateObject.reset()
  expect(await read()).toEqual([false, true, false])
})

const arrival = (uid: number, vehicle: string, banner: string) => {
  const prop = (animationUrl: string) => ({ userId: uid, goodsId: 1, goodsType: 1, animationUrl })
  return BaseUserInfo.fromJson({
    uid,
    nick: '',
    gender: 1,
    vehicle: vehicle ? prop(vehicle) : null,
    specialEffects: banner ? prop(banner) : null,
  })
}

test('the next user is shown after both the vehicle and the banner of the one before have ended', async () => {
  signInAs(1001)
  vi.spyOn(VomoResLoader, 'load').mockResolvedValue(undefined)
  const arrivals = roomVehicleControllerProvider('500')
  arrivals.listen()
  for (const user of [arrival(1, 'a', 'b'), arrival(2, '', ''), arrival(3, 'a', ''), arrival(4, '', 'b')])
    await arrivals.displayVehicle(user)
  const seen = []
  for (let task = arrivals.state[0]; task; task = arrivals.state[0]) {
    seen.push(task.data.uid)
    arrivals.finish(task)
  }
  expect(seen).toEqual([1, 1, 3, 4])
})
