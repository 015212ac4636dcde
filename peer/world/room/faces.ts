import { get, origin, picture } from '../../peer'

/** Emoji that are games. The result is drawn when a user sends one. */
const gameFaces = [
  { type: 2, letter: '✊', file: 'hand', draw: () => 'rps'.charAt(dice(3)) },
  { type: 3, letter: '🎁', file: 'sticker', draw: () => `${1 + dice(4)}` },
  { type: 4, letter: '🎰', file: 'lucky_number', draw: () => `${dice(1000)}`.padStart(3, '0') },
]
const dice = (sides: number) => Math.floor(Math.random() * sides)
/** Adds the result to the message if it is a game. */
export function play(message: string): string {
  const face = JSON.parse(message)
  const game = gameFaces.find(({ type }) => type === face.type)
  return game ? JSON.stringify({ ...face, ext: game.draw() }) : message
}

const faces: [tab: string, faces: string[]][] = [
  ['😀', ['😀', '😂', '😍', '😎', '🤔', '😭', '😡', '😴', '🥳', '🤯']],
  ['🐫', ['🐫', '🦅', '🐎', '🦁', '🐪', '🦊']],
]
get('/api/expression/queryList', {}, () => [
  ...faces.map(([tab, letters], classify) => ({
    classify,
    pic: picture(tab),
    expressionInfoDTOS: letters.map((letter, i) => ({
      id: 100 * classify + i + 1,
      type: 1,
      classify,
      enName: letter,
      arName: letter,
      staticPic: picture(letter),
      dynamicPic: picture(letter),
      sort: i,
    })),
  })),
  {
    classify: faces.length,
    pic: picture('🎮'),
    expressionInfoDTOS: gameFaces.map(({ type, letter, file }) => ({
      id: 1000 + type,
      type,
      enName: letter,
      arName: letter,
      staticPic: picture(letter),
      dynamicPic: `${origin}/demo/games/${file}.zip`,
      sort: type,
    })),
  },
])
