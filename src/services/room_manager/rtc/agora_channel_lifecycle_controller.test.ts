// @vitest-environment jsdom
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RoomMicModel, RoomMicOperateResp } from '#/model/room/room_mic'
import { overlay } from '#/overlay/overlay'
import { preferences } from '#/platform/storage'
import { ConfigApi } from '#/services/api/config_api'
import { RoomApi } from '#/services/api/room_api'
import { TokenApi } from '#/services/api/token_api'
import { account } from '#/services/api/user/account'
import { LongLink, longLinkProvider } from '#/services/long_link/long_link'
import { microphoneStatusProvider, roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { AuthenticationUID, authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { HasNetwork, hasNetworkProvider } from '#/services/state_manager/phone/has_network'
import { StateObject } from '#/state/state_object'
import { VomoPermissionManager } from '#/utils/phone/vomo_permission_manager'
import { wait } from '#/utils/wait'
import { agoraChannelLifecycleControllerProvider } from './agora_channel_lifecycle_controller'
import { agoraRtcManagerProvider } from './agora_rtc_manager'
import { roomCapturedAudioProvider } from './room_captured_audio'
import { ScriptedVoiceEngine } from './scripted_voice_engine'
import { selfSettingRoomMicMuteStatusProvider } from './self_setting_room_mute_status'
import { voiceEngines } from './voice_engine'

const [me, ana, ben] = [5, 7, 8]
let engine: ScriptedVoiceEngine
let config = ''
let stored: Map<string, string>

const seat = (position: number, uid?: number, isMute = false) =>
  RoomMicModel.fromJson({
    position,
    isLock: false,
    isMute,
    roomUserBaseDto: uid ? { userBase: { uid, nick: '', gender: 1 }, roomIdentity: 'ROOM_AUDIENCE' } : null,
  })
const empty = [seat(0), seat(1)]
const anaSpeaks = [seat(0, ana), seat(1)]
const anaIsMuted = [seat(0, ana, true), seat(1)]
const iSpeak = [seat(0, ana), seat(1, me)]
const iAmMuted = [seat(0, ana), seat(1, me, true)]

beforeEach(async () => {
  vi.useFakeTimers()
  engine = ScriptedVoiceEngine.install()
  config = ''
  stored = new Map()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  })
  vi.spyOn(ConfigApi, 'getConfigId').mockImplementation(async () => config)
  vi.spyOn(RoomApi, 'reportChannelState').mockResolvedValue(true)
  vi.spyOn(TokenApi, 'getAgoraToken').mockResolvedValue('new token')
  vi.spyOn(account, 'getMyUserInfo').mockReturnValue(new Promise(() => {}))
  authenticationUIDProvider.override(
    class extends AuthenticationUID {
      override async build() {
        return me
      }
    },
  )
  longLinkProvider.override(
    class extends LongLink {
      override build() {
        return null
      }
    },
  )
  hasNetworkProvider.override(
    class extends HasNetwork {
      override build() {
        return true
      }
    },
  )
  await authenticationUIDProvider().future
})
afterEach(() => {
  StateObject.reset()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** Lets time pass. The default is enough for unmuting, which waits until the screen shows it. */
const settle = (milliseconds = 50) => vi.advanceTimersByTimeAsync(milliseconds)
const push = (roomId: string, seats: RoomMicModel[]) => roomMicDataListProvider(roomId).refresh(seats)

async function enter(roomId: string, seats: RoomMicModel[]) {
  vi.spyOn(RoomApi, 'getRoomMicList').mockResolvedValue(seats)
  const policy = agoraChannelLifecycleControllerProvider(roomId)
  policy.listen()
  policy.enterRoom(`token of ${roomId}`)
  await settle()
}

test('the user is in the channel while somebody can be heard', async () => {
  await enter('A', empty)
  expect(engine.tokens).toEqual([])
  for (const [seats, channel] of [
    [anaSpeaks, 'A'],
    [anaIsMuted, undefined],
    [anaSpeaks, 'A'],
    [empty, undefined],
  ] as const) {
    push('A', [...seats])
    await settle()
    expect(engine.channel).toBe(channel)
  }
})

test.each([
  {
    name: 'stays while all seats are muted',
    config: '{"enable_all_muted_countdown":"0"}',
    seats: anaIsMuted,
    channel: 'A',
  },
  {
    name: 'a number does not switch it off',
    config: '{"enable_all_muted_countdown":0}',
    seats: anaIsMuted,
    channel: undefined,
  },
  { name: 'stays while no seat is taken', config: '{"enable_no_on_mic_auto_leave":"0"}', seats: empty, channel: 'A' },
  { name: 'stays if the whole policy is off', config: '{"enabled":"0"}', seats: empty, channel: 'A' },
  { name: 'leaves if the configuration is broken', config: '{', seats: empty, channel: undefined },
])('leaving the channel by configuration: $name', async ({ config: text, seats, channel }) => {
  config = text
  await enter('A', anaSpeaks)
  push('A', seats)
  await settle()
  expect(engine.channel).toBe(channel)
})

test('the user is heard only while their seat shows an open microphone', async () => {
  await enter('A', iAmMuted)
  expect([engine.channel, engine.isHeardIn]).toEqual(['A', undefined])
  for (const [silent, isRecording] of [
    [iAmMuted, true],
    [anaSpeaks, false],
  ] as const) {
    push('A', iSpeak)
    await settle()
    expect([engine.isHeardIn, engine.isRecording]).toEqual(['A', true])
    push('A', [...silent])
    expect(engine.isHeardIn).toBeUndefined()
    void selfSettingRoomMicMuteStatusProvider('A').mute(false)
    await settle()
    expect([engine.isHeardIn, engine.isRecording]).toEqual([undefined, isRecording])
  }
})

test('a user who is muted again before the screen shows them as unmuted is never heard', async () => {
  await enter('A', iAmMuted)
  push('A', iSpeak)
  await settle(1)
  push('A', [...iAmMuted])
  await settle()
  expect(engine.isHeardIn).toBeUndefined()
})

test.each([
  ['mute themselves', () => roomMicDataListProvider('A').muteMyself(true)],
  ['leave their seat', () => roomMicDataListProvider('A').leave(1)],
])(
  'users who %s are silent at once, and until they unmute themselves, whatever the server does',
  async (_, silence) => {
    const refuse = () => wait(6000).then(() => null)
    vi.spyOn(RoomApi, 'muteMic').mockImplementation(refuse)
    vi.spyOn(RoomApi, 'downMic').mockImplementation(refuse)
    vi.spyOn(RoomApi, 'unMuteMic').mockResolvedValue(null)
    await enter('A', iSpeak)
    void silence()
    for (const seats of [iSpeak, iAmMuted, iSpeak, anaSpeaks, iSpeak]) {
      await settle(0)
      expect(engine.isHeardIn).toBeUndefined()
      await settle(3000)
      push('A', seats)
    }
    await settle()
    expect(engine.isHeardIn).toBeUndefined()
    void roomMicDataListProvider('A').muteMyself(false)
    await settle()
    expect(engine.isHeardIn).toBe('A')
  },
)

test.each([
  ['another seat', [seat(0, ana), seat(1), seat(2, me)]],
  ['another layout', [seat(0, ana), seat(1, me)]],
])('a muted user who gets %s stays muted until they unmute themselves', async (_, moved) => {
  vi.spyOn(RoomApi, 'unMuteMic').mockResolvedValue(null)
  const muteMic = vi.spyOn(RoomApi, 'muteMic').mockResolvedValue(null)
  await enter('A', [...iAmMuted, seat(2)])
  vi.mocked(RoomApi.getRoomMicList).mockResolvedValue(moved)
  const { position } = moved.find(({ roomUserBaseDto }) => roomUserBaseDto?.userBase.uid === me)!
  for (let i = 0; i < 3; i++) {
    push('A', [...moved]) // other changes of the seats may arrive before the server has muted this one
    await settle()
    expect(engine.isHeardIn).toBeUndefined()
  }
  expect(muteMic.mock.calls).toEqual([['A', position]])
  void roomMicDataListProvider('A').muteMyself(false)
  await settle()
  expect(engine.isHeardIn).toBe('A')
})

test.each([
  ['muted', iAmMuted, undefined, ['unmute 1', 'move', 'mute 2']],
  ['open', iSpeak, 'A', ['move']],
])(
  'while the user changes seats, the microphone stays %s, and no mute stays behind',
  async (_, before, heardIn, requests) => {
    const sent: string[] = []
    vi.spyOn(RoomApi, 'unMuteMic').mockImplementation(async (_, position) => {
      sent.push(`unmute ${position}`)
      push('A', [...iSpeak, seat(2)])
      return null
    })
    vi.spyOn(RoomApi, 'upMic').mockImplementation(async () => {
      sent.push('move')
      // The server may report the move after its response, in two steps.
      setTimeout(() => push('A', [seat(0, ana), seat(1), seat(2)]), 100)
      setTimeout(() => push('A', moved), 200)
      return { code: 200, message: '', data: new RoomMicOperateResp({ roomId: 'A', uid: me }) }
    })
    vi.spyOn(RoomApi, 'muteMic').mockImplementation(async (_, position) => {
      sent.push(`mute ${position}`)
      return null
    })
    vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('A')
    vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
    await enter('A', [...before, seat(2)])
    const moved = [seat(0, ana), seat(1), seat(2, me)]
    vi.mocked(RoomApi.getRoomMicList).mockResolvedValue(moved)
    void roomMicDataListProvider('A').upMic(2)
    for (let i = 0; i < 10; i++) {
      await settle(50)
      if (!heardIn) expect(engine.isHeardIn).toBeUndefined()
    }
    expect([engine.isHeardIn, sent]).toEqual([heardIn, requests])
  },
)

test('users who leave their seat while they are changing to another one are silent there, too', async () => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('A')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  vi.spyOn(RoomApi, 'downMic').mockImplementation(() => wait(9000).then(() => null))
  await enter('A', [...iSpeak, seat(2)])
  const moved = [seat(0, ana), seat(1), seat(2, me)]
  vi.mocked(RoomApi.getRoomMicList).mockResolvedValue(moved)
  const data = new RoomMicOperateResp({ roomId: 'A', uid: me })
  vi.spyOn(RoomApi, 'upMic').mockImplementation(() => wait(100).then(() => ({ code: 200, message: '', data })))
  void roomMicDataListProvider('A').upMic(2)
  await settle()
  void roomMicDataListProvider('A').leave(1)
  await settle(1000)
  expect([roomMicDataListProvider('A').mySeat?.position, engine.isHeardIn]).toEqual([2, undefined])
})

test.each([
  ['gets', 'A'],
  ['is refused', undefined],
])('a user who %s another seat before they have left theirs is heard in %s', async (_, heardIn) => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('A')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  vi.spyOn(RoomApi, 'downMic').mockImplementation(() => wait(9000).then(() => null))
  vi.spyOn(RoomApi, 'muteMic').mockResolvedValue(null)
  await enter('A', [...iSpeak, seat(2)])
  const moved = [seat(0, ana), seat(1), seat(2, me)]
  vi.spyOn(RoomApi, 'upMic').mockImplementation(async () => {
    if (!heardIn) return null
    push('A', moved)
    vi.mocked(RoomApi.getRoomMicList).mockResolvedValue(moved)
    return { code: 200, message: '', data: new RoomMicOperateResp({ roomId: 'A', uid: me }) }
  })
  void roomMicDataListProvider('A').leave(1)
  void roomMicDataListProvider('A').upMic(2)
  await settle()
  expect(engine.isHeardIn).toBe(heardIn)
  if (heardIn) expect(RoomApi.muteMic).not.toHaveBeenCalled()
})

test('users whom the staff have muted are heard again once the staff unmute them', async () => {
  await enter('A', iSpeak)
  push('A', iAmMuted)
  await settle()
  push('A', iSpeak)
  await settle()
  expect(engine.isHeardIn).toBe('A')
})

test('a mute lasts into the next visit, also while the phone is still loading it', async () => {
  vi.spyOn(RoomApi, 'unMuteMic').mockResolvedValue(null)
  vi.spyOn(preferences, 'get').mockImplementation((key) => wait(500).then(() => stored.get(key) ?? null))
  vi.spyOn(preferences, 'set').mockImplementation(async (key, value) => void stored.set(key, value))
  stored.set('self_setting_room_A_mic_mute', 'true')
  await enter('A', iSpeak)
  for (const delay of [0, 1000]) {
    await settle(delay)
    expect(engine.isHeardIn).toBeUndefined()
  }
  void roomMicDataListProvider('A').muteMyself(false)
  await settle()
  expect([engine.isHeardIn, stored.get('self_setting_room_A_mic_mute')]).toEqual(['A', 'false'])
})

test('on a slow line, the last tap decides whether the others see the user as muted', async () => {
  const sent: string[] = []
  vi.spyOn(RoomApi, 'muteMic').mockImplementation(() => wait(500).then(() => (sent.push('mute'), null)))
  vi.spyOn(RoomApi, 'unMuteMic').mockImplementation(async () => (sent.push('unmute'), null))
  await enter('A', iSpeak)
  for (const isMuted of [true, false]) void roomMicDataListProvider('A').muteMyself(isMuted)
  await settle(1000)
  expect([sent, engine.isHeardIn]).toEqual([['mute', 'unmute'], 'A'])
})

test('if a muted user is refused another seat, the others still see them as muted', async () => {
  vi.spyOn(roomManagerProvider(), 'currentRoomID', 'get').mockReturnValue('A')
  vi.spyOn(VomoPermissionManager, 'microphone').mockResolvedValue(true)
  vi.spyOn(RoomApi, 'upMic').mockResolvedValue(null)
  vi.spyOn(RoomApi, 'unMuteMic').mockResolvedValue(null)
  const muteMic = vi.spyOn(RoomApi, 'muteMic').mockResolvedValue(null)
  await enter('A', iAmMuted)
  expect(await roomMicDataListProvider('A').upMic(0)).toBe(false)
  expect(muteMic.mock.calls).toEqual([['A', 1]])
})

test('after a headset is unplugged, another microphone is used until the user leaves their seat', async () => {
  await enter('A', iSpeak)
  engine.unplugMicrophone()
  await settle()
  expect(engine.isRecording).toBe(true)
  engine.unplugMicrophone()
  push('A', anaSpeaks)
  await settle()
  expect(engine.isRecording).toBe(false)
})

test.each([
  ['the voice service refuses', 0],
  ['there is no microphone, either', 2],
])('the screen shows that the user isn’t heard while %s', async (_, failures) => {
  engine.refusals = failures
  vi.spyOn(engine, 'publish').mockRejectedValueOnce(new Error('refused'))
  await enter('A', iSpeak)
  const status = microphoneStatusProvider('A')
  expect(status.state).toBe('broken')
  await settle(30_000) // the next attempt to send the user's voice
  expect(status.state).toBe(failures ? 'broken' : 'open')
  await settle(2000)
  expect([status.state, engine.isRecording, engine.isHeardIn]).toEqual(['open', true, 'A'])
})

test('if users leave a seat on which the staff have muted them, it is unmuted, but they stay muted', async () => {
  const sent: string[] = []
  vi.spyOn(RoomApi, 'unMuteMic').mockImplementation(async () => (sent.push('unmute'), null))
  vi.spyOn(RoomApi, 'downMic').mockImplementation(async () => (sent.push('leave'), null))
  await enter('A', iAmMuted)
  await roomMicDataListProvider('A').leave(1)
  expect([...sent, selfSettingRoomMicMuteStatusProvider('A').value]).toEqual(['unmute', 'leave', true])
})

test('if the only microphone is unplugged, the screen shows it until there is one again', async () => {
  await enter('A', iSpeak)
  const status = microphoneStatusProvider('A')
  for (const isPluggedIn of [false, true]) {
    engine.plugMicrophone(isPluggedIn)
    await settle(2000)
    expect([status.state, engine.isRecording]).toEqual([isPluggedIn ? 'open' : 'broken', isPluggedIn])
  }
})

test.each([
  ['9 seconds, the user is heard again', 9000, 'A'],
  ['11 seconds, the user stays muted until they unmute themselves', 11_000, undefined],
])('after a phone call of %s', async (_, duration, heardIn) => {
  vi.spyOn(RoomApi, 'muteMic').mockImplementation(async () => push('A', iAmMuted) ?? null)
  vi.spyOn(RoomApi, 'unMuteMic').mockImplementation(async () => push('A', iSpeak) ?? null)
  await enter('A', iSpeak)
  engine.silenceMicrophone(true)
  expect(microphoneStatusProvider('A').state).toBe('broken')
  await settle(duration)
  engine.silenceMicrophone(false)
  for (const delay of [0, 100]) {
    await settle(delay)
    expect(engine.isHeardIn).toBe(heardIn)
  }
  void roomMicDataListProvider('A').muteMyself(false)
  await settle()
  expect(engine.isHeardIn).toBe('A')
})

test('a phone call counts as one interruption, even if the phone ends the recording in between', async () => {
  vi.spyOn(RoomApi, 'muteMic').mockResolvedValue(null)
  await enter('A', iSpeak)
  engine.silenceMicrophone(true)
  await settle(7000)
  engine.unplugMicrophone()
  await settle(7000)
  expect(microphoneStatusProvider('A').state).toBe('broken')
  engine.silenceMicrophone(false)
  await settle()
  expect(engine.isHeardIn).toBeUndefined()
})

test('while the browser asks for the microphone, the screen shows it as broken', async () => {
  engine.permission = wait(20_000)
  await enter('A', iSpeak)
  await settle(19_000)
  expect(microphoneStatusProvider('A').state).toBe('broken')
  await settle(1000)
  expect([microphoneStatusProvider('A').state, engine.isHeardIn]).toEqual(['open', 'A'])
})

test('a user who leaves the room during a long phone call isn’t muted at the next visit', async () => {
  await enter('A', iSpeak)
  engine.silenceMicrophone(true)
  await settle(11_000)
  await agoraRtcManagerProvider().leaveRoom()
  expect(selfSettingRoomMicMuteStatusProvider('A').value).toBe(false)
})

test('if the voice service has refused the user, their next seat shows the real state of the microphone', async () => {
  vi.spyOn(engine, 'publish').mockRejectedValueOnce(new Error('refused'))
  await enter('A', iSpeak)
  const status = microphoneStatusProvider('A')
  expect(status.state).toBe('broken')
  push('A', anaSpeaks)
  push('A', iAmMuted)
  await settle()
  expect(status.state).toBe('muted') // otherwise, a tap wouldn't unmute them
})

test.each(['muted', 'open'])('after a lost connection, the microphone is %s as before', async (state) => {
  await enter('A', state === 'open' ? iSpeak : iAmMuted)
  engine.joins = ['fail']
  engine.lose()
  for (let i = 0; i < 50; i++) {
    await settle(100)
    if (state === 'muted') expect(engine.isHeardIn).toBeUndefined()
  }
  expect([engine.channel, engine.isHeardIn]).toEqual(['A', state === 'open' ? 'A' : undefined])
  expect(engine.tokens).toEqual(['token of A', 'new token', 'new token'])
})

test.each(['hang', 'fail'] as const)(
  'a user who switches rooms ends up in the new one, even if the first join will %s',
  async (join) => {
    engine.joins = [join]
    await enter('A', iSpeak)
    const left = agoraRtcManagerProvider().leaveRoom()
    await settle()
    await left
    await enter('B', anaSpeaks)
    expect(engine.channel).toBe('B')
    push('A', iSpeak)
    await settle(30_000)
    expect([engine.channel, engine.isHeardIn]).toEqual(['B', undefined])
    expect(engine.tokens).toEqual(['token of A', 'token of B'])
  },
)

test('a user who leaves a room is out of its voice channel at once, even if seats change later', async () => {
  await enter('A', iSpeak)
  void agoraRtcManagerProvider().leaveRoom()
  expect([engine.channel, engine.isHeardIn]).toEqual([undefined, undefined])
  push('A', iSpeak)
  await settle(30_000)
  expect([engine.channel, engine.isRecording]).toEqual([undefined, false])
})

test('a user who comes back right after leaving a room hears it again', async () => {
  await enter('A', anaSpeaks)
  void agoraRtcManagerProvider().leaveRoom()
  agoraChannelLifecycleControllerProvider('A').enterRoom('next token')
  await settle()
  expect([engine.channel, engine.tokens]).toEqual(['A', ['token of A', 'next token']])
})

test("a token that arrives after the user has left doesn't join the channel", async () => {
  await enter('A', anaSpeaks)
  let answer!: (token: string) => void
  vi.mocked(TokenApi.getAgoraToken).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  engine.lose()
  await settle()
  void agoraRtcManagerProvider().leaveRoom()
  answer('late')
  await settle(30_000)
  expect([engine.channel, engine.tokens]).toEqual([undefined, ['token of A']])
})

test('after quick changes of the seats, the user is in the channel and is heard', async () => {
  await enter('A', anaSpeaks)
  for (const changes of [
    [empty, iSpeak, anaIsMuted, empty, iSpeak],
    [anaSpeaks, iSpeak],
  ]) {
    for (const seats of changes) push('A', seats)
    await settle()
    expect([engine.channel, engine.isHeardIn]).toEqual(['A', 'A'])
  }
})

test('after three failed joins, one dialog is shown until the network is back', async () => {
  engine.joins = ['fail', 'fail', 'hang']
  await enter('A', anaSpeaks)
  await settle(25_000)
  expect([engine.tokens.length, engine.channel, overlay.state.dialogs.length]).toEqual([3, undefined, 1])
  hasNetworkProvider().state = false
  hasNetworkProvider().state = true
  await settle()
  expect([engine.channel, overlay.state.dialogs.length]).toEqual(['A', 0])
})

test('a connection that takes longer than the timeout of an attempt still succeeds', async () => {
  engine.joins = [15_000]
  await enter('A', iSpeak)
  await settle(20_000)
  expect([engine.channel, engine.isHeardIn, engine.tokens]).toEqual(['A', 'A', ['token of A']])
})

test('a user who was disconnected by their other device can reconnect, but only by the button', async () => {
  await enter('A', iSpeak)
  engine.throwOut()
  push('A', anaSpeaks)
  push('A', iSpeak)
  await settle(60_000)
  expect([engine.channel, engine.tokens.length, overlay.state.dialogs.length]).toEqual([undefined, 1, 1])
  const view = document.createElement('div')
  flushSync(() => createRoot(view).render(overlay.state.dialogs[0]!.content))
  ;[...view.querySelectorAll('button')].find(({ textContent }) => textContent === 'Reconnect')!.click()
  await settle()
  expect([engine.channel, engine.isHeardIn]).toEqual(['A', 'A'])
})

test('a muted speaker is still muted on the next visit, but only in this room', async () => {
  stored.set('vomo.self_setting_room_A_speaker_mute', 'true')
  await enter('A', anaSpeaks)
  expect(engine.isSpeakerMuted).toBe(true)
  await agoraRtcManagerProvider().leaveRoom()
  await enter('B', anaSpeaks)
  expect(engine.isSpeakerMuted).toBe(false)
})

test('an expiring token is renewed, unless the user has entered another room', async () => {
  await enter('A', anaSpeaks)
  engine.expireToken()
  await settle()
  expect(engine.tokens).toEqual(['token of A', 'new token'])
  engine.expireToken()
  await enter('B', anaSpeaks)
  expect(engine.tokens.slice(2)).toEqual(['token of B'])
})

test('a user who switches rooms while the engine is loading joins with the token of the new room', async () => {
  const create = vi.mocked(voiceEngines.create).getMockImplementation()!
  vi.mocked(voiceEngines.create).mockImplementation((events) => wait(100).then(() => create(events)))
  await enter('A', anaSpeaks)
  await enter('B', anaSpeaks)
  await settle()
  expect(engine.tokens).toEqual(['token of B'])
})

test('the volume of each speaker is measured, including the user', async () => {
  await enter('A', iSpeak)
  const volumes = roomCapturedAudioProvider()
  volumes.listen()
  engine.loudness.set(ana, 0.2).set(ben, 0.005)
  await settle(800)
  expect(Object.fromEntries(volumes.state)).toEqual({ [ana]: 51, [ben]: 0, [me]: 10 })
})

test('the time that the seats spent in each state is reported to the server', async () => {
  await enter('A', anaSpeaks)
  await settle(20_000)
  push('A', iAmMuted.slice(0, 1))
  await settle(20_000)
  push('A', empty)
  await settle(900)
  push('A', anaSpeaks)
  push('A', empty)
  await settle(25_000)
  const policy = agoraChannelLifecycleControllerProvider('A')
  policy.onRoomDisposed()
  policy.onRoomDisposed()
  const now = Date.now()
  expect(vi.mocked(RoomApi.reportChannelState).mock.calls).toEqual([
    [now, 40, 'one_on_mic', 'A', 'has_open_mic'],
    [now, 25, 'no_on_mic', 'A', 'none'],
  ])
})
