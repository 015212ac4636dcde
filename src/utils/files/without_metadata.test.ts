import { expect, test } from 'vitest'
import { pictureWithoutMetadata, videoWithoutMetadata } from './without_metadata'

// The test files are texts, in which each character is a byte. All metadata contains "Berlin", and everything that must
// stay contains "kept".

const bytesOf = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0))
const textOf = async (file: Blob) =>
  Array.from(new Uint8Array(await file.arrayBuffer()), (byte) => String.fromCharCode(byte)).join('')
const number = (value: number, size: number) =>
  Array.from({ length: size }, (_, i) => String.fromCharCode((value >>> (8 * (size - 1 - i))) & 255)).join('')
const little = (value: number) => [...number(value, 4)].reverse().join('')

const segment = (marker: string, content: string) => `\xff${marker}${number(content.length + 2, 2)}${content}`
const chunk = (name: string, content: string) => `${number(content.length, 4)}${name}${content}sum.`
const riff = (name: string, content: string) =>
  `${name}${little(content.length)}${content}${content.length % 2 ? '\0' : ''}`
const box = (name: string, content: string) => `${number(content.length + 8, 4)}${name}${content}`

const turned =
  'II*\0\x08\0\0\0\x02\0\x0f\x01\x02\0\x07\0\0\0\x26\0\0\0\x12\x01\x03\0\x01\0\0\0\x06\0\0\0\0\0\0\0Berlin\0'
const jpeg = [
  '\xff\xd8',
  segment('\xe0', 'JFIF\0 kept'),
  segment('\xe1', `Exif\0\0${turned}`),
  segment('\xe1', 'http://ns.adobe.com/xap/1.0/\0Berlin'),
  segment('\xe2', 'ICC_PROFILE\0kept'),
  segment('\xed', 'Photoshop 3.0\0Berlin'),
  segment('\xfe', 'Berlin'),
  `\xff\xff${segment('\xc0', '\x08\0\x09\0\x09kept').slice(1)}`,
  `${segment('\xda', 'kept')}kept\xff\0\xff\xd0kept\xff\xd9`,
  'a film from Berlin',
].join('')
const png = [
  '\x89PNG\r\n\x1a\n',
  chunk('IHDR', `${number(9, 4)}${number(9, 4)}kept`),
  chunk('iCCP', 'kept'),
  chunk('eXIf', 'Berlin'),
  chunk('iTXt', 'Berlin'),
  chunk('acTL', 'kept'),
  chunk('IDAT', 'kept'),
  chunk('tIME', 'Berlin'),
  chunk('IEND', ''),
  'Berlin',
].join('')
const webp = (size: number, flags: string, ...metadata: string[]) =>
  `RIFF${little(size)}WEBP${riff('VP8X', `${flags}\0\0\0\x08\0\0\x08\0\0`)}${riff('ICCP', 'kept')}${riff('VP8 ', 'kept!')}${metadata.join('')}`
const gif = [
  'GIF89a\x09\0\x09\0\0\0\0',
  '!\xfe\x06Berlin\0',
  '!\xff\x0bNETSCAPE2.0\x04kept\0',
  '!\xff\x0bXMP DataXMP\x06Berlin\0',
  '!\xf9\x04kept\0',
  ',\0\0\0\0\x09\0\x09\0\0\x02\x04kept\0',
  ';',
].join('')

test.each([
  ['JPEG', jpeg, 6],
  ['PNG', png, 4],
  ['WebP', webp(99, '\x2c', riff('EXIF', 'Berlin'), riff('XMP ', 'Berlin')), 2],
  ['GIF', gif, 3],
])('a %s loses its metadata and nothing else', async (_, file, kept) => {
  const text = await textOf(pictureWithoutMetadata(bytesOf(file))!)
  expect([text.match(/Berlin/g), text.match(/kept/g)]).toEqual([null, Array(kept).fill('kept')])
})

test('a JPEG keeps its orientation, and a WebP contains its new file size', async () => {
  const orientation = '\x01\x12\0\x03\0\0\0\x01\0\x06'
  expect(await textOf(pictureWithoutMetadata(bytesOf(jpeg))!)).toContain(orientation)
  const plain = webp(48, '\x20')
  expect(await textOf(pictureWithoutMetadata(bytesOf(webp(99, '\x2c', riff('EXIF', 'Berlin'))))!)).toBe(plain)
})

test('a video keeps its file size, but loses the place and time at which it was taken', async () => {
  const time = '\x01\x02\x03\x04'
  const film = (name: string, content: string, time: string) =>
    `${box('ftyp', 'kept')}${box('moov', `${box('mvhd', `\0\0\0\0${time}${time}kept`)}${box('trak', box(name, content))}${box(name, content)}`)}${box('mdat', 'kept')}`
  const file = new Blob([bytesOf(film('udta', 'Berlin', time))], { type: 'video/mp4' })
  expect(await textOf(await videoWithoutMetadata(file))).toBe(film('free', '\0'.repeat(6), '\0\0\0\0'))
})

test.each(['stco', 'co64'])(
  'a video keeps only its pictures and sound, whose places are in the box "%s"',
  async (name) => {
    const start = box('ftyp', 'kept')
    const content = ['kept', 'Berlin', 'kept', 'Berlin', 'kept']
    const places = content.map((_, i) => start.length + 8 + content.slice(0, i).join('').length)
    const track = (kind: string, places: readonly number[]) => {
      const list = places.map((place) => (name === 'stco' ? number(place, 4) : `\0\0\0\0${number(place, 4)}`)).join('')
      const table = box('minf', box('stbl', box(name, `\0\0\0\0${number(places.length, 4)}${list}`)))
      return box('trak', box('mdia', `${box('hdlr', `\0\0\0\0\0\0\0\0${kind}`)}${table}`))
    }
    const [first, , third, , last] = places
    const tracks = [
      track('vide', [first!, last!]),
      track('soun', [third!]),
      track('sbtl', [places[1]!, places[3]!, last!]),
    ]
    const end = box('sefd', 'Taken in Berlin') // some phones add a box of their own
    const film = `${start}${box('mdat', content.join(''))}${box('moov', tracks.join(''))}${end}`
    const text = await textOf(await videoWithoutMetadata(new Blob([bytesOf(film)])))
    expect(text).toHaveLength(film.length)
    expect([text.match(/Berlin|sbtl/g), text.match(/kept|vide|soun/g)]).toEqual([
      null,
      ['kept', 'kept', 'kept', 'kept', 'vide', 'soun'],
    ])
  },
)
