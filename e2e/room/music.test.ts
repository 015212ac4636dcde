import { expect, test } from 'vitest'
import { enterAll } from '../kit/enter_room'
import { peer } from '../kit/open'

const [owner, manager] = [1001, 1003]

/** Creates a WAV file with a steady tone. */
function song(name: string, seconds: number) {
  const samples = Buffer.from(Int16Array.from({ length: 44_100 * seconds }, (_, i) => 9000 * Math.sin(i / 15)).buffer)
  const [size, form] = [samples.length, [0x10001, 44_100, 88_200, 0x100002]]
  const head = ['RIFF', size + 36, 'WAVEfmt ', 16, ...form, 'data', size]
  const parts = head.map((part) =>
    typeof part === 'string' ? Buffer.from(part) : Buffer.from(Uint32Array.of(part).buffer),
  )
  return { name, mimeType: 'audio/wav', buffer: Buffer.concat([...parts, samples]) }
}

test('the owner plays songs despite a broken one, but not while muted, until a manager takes over', async () => {
  await peer.as(owner, 'POST /api/room/manager/add', { roomId: '500', targetUid: manager })
  const [ana, chloe] = await enterAll(owner, manager)
  const button = (name: string) => ana.getByRole('button', { name, exact: true }).last()
  await button('More').tap()
  await button('Music').tap()
  await button('Playlist').tap()
  const chooser = ana.waitForEvent('filechooser')
  await button('Add songs').tap()
  const broken = { name: 'Broken.mp3', mimeType: 'audio/mpeg', buffer: Buffer.alloc(200_000, 7) }
  await (await chooser).setFiles([
    song('Evening.by.the sea #1.wav', 60),
    broken,
    song('صباح.wav', 2),
    song('Beep.wav', 1),
  ])
  for (const name of ['Evening.by.the sea #1.wav', 'Broken.mp3', 'صباح.wav']) await ana.getByText(name).tap()
  expect(await ana.getByText('Beep.wav').count()).toBe(0) // too short for a song
  await button('Add to my player').tap()

  await ana.getByText('صباح', { exact: true }).tap()
  await ana.getByText('Playback failed').waitFor()
  await button('Back').tap()
  const player = ana.getByRole('region', { name: 'Music' })
  await player.getByText('Evening.by.the sea #1').waitFor()
  await button('Pause').waitFor()

  await peer.as(owner, 'POST /api/room/mic/mute', { roomId: '500', position: 0 })
  await button('Play').tap()
  await ana.getByText('You need to turn on the microphone to play music').waitFor()
  await peer.as(owner, 'POST /api/room/mic/unmute', { roomId: '500', position: 0 })
  await ana.getByText('You need to turn on the microphone to play music').waitFor({ state: 'detached' })
  await button('Play').tap()
  await button('Pause').waitFor()
  await button('Minimize').tap()
  await player.waitFor({ state: 'detached' })

  const takeOver = async () => {
    await chloe.getByRole('button', { name: 'More' }).last().tap()
    await chloe.getByRole('button', { name: 'Music' }).tap()
    await chloe.getByText('Ana is playing music. Take over?').waitFor()
  }
  await takeOver()
  await chloe.getByRole('button', { name: 'Cancel' }).tap()
  await button('Music').tap()
  await button('Pause').waitFor()
  await takeOver()
  await chloe.getByRole('button', { name: 'Confirm' }).tap()
  await chloe.getByRole('region', { name: 'Music' }).waitFor()
  await player.waitFor({ state: 'detached' })
})
