import { beforeEach, expect, test, vi } from 'vitest'
import { AgoraVoiceEngine } from './agora_voice_engine'

/** A fake client of the SDK with the methods that the engine uses. */
class Client {
  calls: string[] = []
  remoteUsers = [{ uid: 7, audioTrack: { play: () => this.calls.push('play'), stop: () => this.calls.push('stop') } }]
  #hear: Record<string, Function> = {}
  tell = (event: string, ...news: unknown[]) => this.#hear[event]!(...news)
  on(event: string, hear: Function) {
    this.#hear[event] = hear
  }
  #do = (call: string) => async () => {
    this.calls.push(call)
    await new Promise((done) => setTimeout(done))
    this.calls.push(`${call} done`)
  }
  channelName = ''
  join = (_: string, channel: string) => {
    this.channelName = channel
    return new Promise<void>(() => {}) // never settles, as without a network
  }
  leave = this.#do('leave')
  subscribe = this.#do('subscribe')
  publish = this.#do('publish')
  unpublish = this.#do('unpublish')
  setClientRole = async () => {}
}

const clients = vi.hoisted(() => [] as Client[])
vi.mock('agora-rtc-sdk-ng/min', () => ({
  default: {
    setLogLevel() {},
    createCustomAudioTrack: () => ({}),
    createClient() {
      clients.unshift(new Client())
      return clients[0]
    },
  },
}))

const states: string[] = []
let engine: AgoraVoiceEngine
beforeEach(() => {
  states.length = 0
  engine = new AgoraVoiceEngine('', {
    connectionStateChanged: (state) => states.push(state),
    tokenWillExpire() {},
    userChanged() {},
    thrownOut: () => states.push('thrown out'),
  })
  void engine.joinChannel('', 'A', 5)
})

test('a channel is silent as soon as the user leaves it, even if its client still sends events', async () => {
  const [client] = clients
  client!.tell('connection-state-change', 'CONNECTED')
  client!.tell('user-published', client!.remoteUsers[0])
  void engine.leaveChannel()
  client!.tell('connection-state-change', 'CONNECTED')
  expect([states, client!.calls]).toEqual([
    ['connected', 'disconnected'],
    ['subscribe', 'stop'],
  ])
  await vi.waitFor(() => expect(client!.calls).toEqual(expect.arrayContaining(['subscribe done', 'leave done'])))
  expect(client!.calls).not.toContain('play')
})

test('joining the same channel again waits until the client has left it', async () => {
  void engine.leaveChannel()
  void engine.joinChannel('', 'A', 5)
  const [next, former] = clients
  await vi.waitFor(() => expect(next!.channelName).toBe('A'))
  expect(former!.calls).toEqual(['stop', 'leave', 'leave done'])
})

test('changes of the role run one after the other, and leaving waits for them', async () => {
  const [client] = clients
  void engine.publish({} as MediaStreamTrack)
  void engine.unpublish()
  await vi.waitFor(() => expect(client!.calls).toContain('publish'))
  await engine.leaveChannel()
  const calls = ['publish', 'publish done', 'unpublish', 'unpublish done', 'leave', 'leave done']
  expect(client!.calls.filter((call) => call !== 'stop')).toEqual(calls)
})

test("while the speaker is muted, users who join later can't be heard either", async () => {
  engine.muteAllRemoteAudioStreams(true)
  const [client] = clients
  client!.tell('user-published', client!.remoteUsers[0])
  await vi.waitFor(() => expect(client!.calls).toEqual(['stop', 'subscribe', 'subscribe done', 'stop']))
  engine.muteAllRemoteAudioStreams(false)
  expect(client!.calls.at(-1)).toBe('play')
})
