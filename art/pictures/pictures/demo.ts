/** Pictures for the local test servers: users, rooms, banners, emoji and badges. */
import {
  bars, bokeh, circle, coin, color, confetti, crown, dice, down, ellipse, emoji, fade, family, icon, lamp, laurel, linear, mix, path, pic, polygon, rays, rect, shadow, square, text, waves, wings,
  type Picture,
} from '../kit';

// Portraits are 100 x 100 units. The eyes are at y = 49.

const skins = { fair: '#F8D2B4', light: '#EDB98F', tan: '#D99A6C', brown: '#B0713F', dark: '#7E4A2B' };
/**
 * Shadows go towards a warm dark brown instead of black. A share of 0 keeps the colour, and a
 * larger one makes it darker.
 */
const darker = (c: string, share = 0.3) => mix(c, '#3A1410', share);
const lighter = (c: string, share = 0.3) => mix(c, '#FFFFFF', share);
/** A gradient that looks as if light came from the upper left. */
const lit = (c: string) => linear(60, lighter(c, 0.22), `${c} 50%`, darker(c, 0.16));
const line = (d: string, stroke: string, width: number) => path(d, { stroke, width });

/** Draws hair of a colour: the part behind the head, and the part in front of it. */
type Hair = (c: string) => [behind: string, before: string];
/**
 * The outline of the skull from the left temple at 26 47 to the right one at 74 47. It is left
 * open on purpose: a hairstyle appends its own fringe, which has to run back to 26 47 and close
 * there. If the end points move, the fringes that are appended to it have to move too.
 */
const cap = 'M26 47Q22 15 50 14Q78 15 74 47';
/**
 * The first string of a pair is painted before the body and the face, the second after the face.
 * An empty first string means that no hair shows behind the head. `satisfies` checks the pairs but
 * keeps the names of the styles, so that a person can't have a style that is missing here.
 */
const hair = {
  short: (c) => ['', path(`${cap}Q73 37 67 32Q50 35 35 30Q28 37 26 47Z`, lit(c))],
  side: (c) => ['', path(`${cap}Q73 36 66 30Q46 37 36 26Q29 34 26 47Z`, lit(c)) + line('M37 26Q42 20 50 19', fade(lighter(c), 0.5), 1.2)],
  quiff: (c) => ['', path('M27 46Q25 32 31 26Q30 13 46 12Q70 6 74 22Q78 32 73 46Q72 36 67 31Q52 33 36 30Q29 36 27 46Z', lit(c)) + line('M38 22Q50 14 64 18', fade(lighter(c), 0.45), 1.4)],
  curls: (c) => ['', [[29, 36, 8], [33, 25, 9], [43, 18, 9], [55, 17, 9], [66, 23, 9], [71, 35, 8], [50, 25, 9], [38, 29, 7], [62, 29, 7]].map(([x, y, r]) => circle(x, y, r, lit(c))).join('')],
  afro: (c) => [[[24, 44, 14], [28, 27, 15], [44, 16, 15], [60, 17, 15], [73, 28, 15], [77, 45, 14]].map(([x, y, r]) => circle(x, y, r, lit(c))).join(''), path('M29 42Q30 27 50 26Q70 27 71 42Q64 32 50 33Q36 32 29 42Z', lit(c))],
  // The part behind the head is 0.15 darker than the fringe, so that the two can be told apart
  // although they have the same tint. The body is painted over its lower end, which puts the hair
  // behind the shoulders.
  long: (c) => [path('M23 50Q19 13 50 13Q81 13 77 50Q77 74 86 90Q72 97 50 95Q28 97 14 90Q23 74 23 50Z', lit(darker(c, 0.15))), path(`${cap}Q72 35 60 27Q48 40 26 47Z`, lit(c)) + line('M58 27Q46 37 31 41', fade(lighter(c), 0.4), 1.2)],
  waves: (c) => [path('M24 48Q18 14 50 13Q82 14 76 48Q86 58 79 68Q89 80 77 92Q64 98 50 95Q36 98 23 92Q11 80 21 68Q14 58 24 48Z', lit(darker(c, 0.15))), path(`${cap}Q71 30 50 25Q29 30 26 47Z`, lit(c)) + line('M50 16L50 25', fade(darker(c), 0.6), 1)],
  bob: (c) => [path('M23 48Q19 13 50 13Q81 13 77 48Q79 66 74 75Q62 78 50 77Q38 78 26 75Q21 66 23 48Z', lit(darker(c, 0.15))), path(`${cap}Q72 40 68 38Q50 41 32 38Q28 40 26 47Z`, lit(c)) + line('M33 30Q42 21 54 21', fade(lighter(c), 0.45), 1.4)],
  bun: (c) => [circle(50, 11, 10, lit(c)), path(`${cap}Q71 32 50 27Q29 32 26 47Z`, lit(c)) + line('M44 7Q49 4 55 7', fade(lighter(c), 0.5), 1.2)],
  grey: (c) => ['', path('M27 48Q22 30 31 24Q34 30 33 36Q29 40 27 48ZM73 48Q78 30 69 24Q66 30 67 36Q71 40 73 48Z', lit(c))],
  // The front is one path with two outlines, the opening for the face and the edge of the cloth.
  // Both run clockwise, so the default fill rule would paint the opening too and hide the face,
  // which is already drawn by then. With evenodd it stays a hole. The part behind reaches down to
  // y = 104 and takes the place of the body.
  scarf: (c) => [
    path('M20 52Q17 9 50 9Q83 9 80 52Q80 78 92 104L8 104Q20 78 20 52Z', lit(c)),
    path('M28 50Q27 22 50 21Q73 22 72 50Q72 72 50 76Q28 72 28 50ZM20 52Q17 9 50 9Q83 9 80 52Q80 74 70 82Q50 90 30 82Q20 74 20 52Z', lit(c)).replace('<path', '<path fill-rule="evenodd"') +
      line('M30 80Q50 91 71 78M26 86Q50 99 74 85', fade(darker(c), 0.45), 1.3) + line('M27 30Q34 14 50 13', fade(lighter(c), 0.6), 1.4),
  ],
  // The part behind hangs down on both sides to y = 96 and leaves a gap between x = 32 and 68 for
  // the neck. Unlike the scarf, this style keeps the ears and the body. The two thick dark strokes
  // are the bands that lie on the cloth, so they have to come after it.
  ghutra: (c) => [
    path('M22 46Q18 10 50 10Q82 10 78 46Q80 72 90 96Q70 84 68 62L32 62Q30 84 10 96Q20 72 22 46Z', lit(c)),
    path('M22 48Q18 10 50 10Q82 10 78 48Q74 34 66 30Q50 26 34 30Q26 34 22 48Z', lit(c)) + line('M24 29Q50 17 76 29M23 33.5Q50 21 77 33.5', '#1B1414', 3.2) + line('M25 28Q38 22 50 22', '#FFFFFF40', 0.9),
  ],
} satisfies Record<string, Hair>;

/**
 * It reaches from the temples to y = 80, a little below the chin at 76, so that no skin shows
 * under it. It has to be painted before the mouth, which would be covered otherwise.
 */
const beard = (c: string) => path('M28.500 47Q29 79 50 80Q71 79 71.500 47Q69 58 60 58Q50 54.500 40 58Q31 58 28.500 47Z', lit(c));
/**
 * Things that are painted last, over the hair, in the units of the portrait. The glasses depend on
 * the places of the eyes: their circles have the same centres, 40.5 and 59.5, and with a radius of
 * 7 the bridge runs from 47.5 to 52.5. If the eyes move, the glasses and the shades have to
 * follow.
 */
const extras = {
  glasses: () => circle(40.5, 49, 7, { stroke: '#2A2024', width: 1.6 }) + circle(59.5, 49, 7, { stroke: '#2A2024', width: 1.6 }) + line('M47.500 48Q50 46.500 52.500 48', '#2A2024', 1.6),
  shades: () => path('M32 45L48.500 45Q49 56 41 56Q33 56 32 45ZM51.500 45L68 45Q67 56 59 56Q51 56 51.500 45Z', linear(60, '#5B4A66', '#1A1420')) + line('M32 45.500L68 45.500', '#1A1420', 1.6) + line('M35 48L39 52', '#FFFFFF80', 1.4),
  headphones: () => line('M25 48Q22 9 50 9Q78 9 75 48', '#2B2430', 4.5) + line('M28 28Q34 12.500 50 12', '#FFFFFF59', 1.1) + [24.5, 75.5].map((x) => rect(x - 5, 41, 10, 17, 5, linear(60, color.emberLight, color.emberDeep))).join(''),
  flower: () => emoji('hibiscus', 73, 27, 17),
  earrings: () => circle(28.5, 59, 2, color.goldMid) + circle(71.5, 59, 2, color.goldMid),
  mic: () => emoji('microphone', 76, 80, 30),
};

interface Person {
  skin: keyof typeof skins;
  hair: keyof typeof hair;
  /**
   * The colour of the hair, or of the cloth for a scarf or a ghutra. The beard and the eyebrows
   * are derived from it as well.
   */
  tint: string;
  ground: [string, string];
  clothes: string;
  with?: (keyof typeof extras)[];
  beard?: boolean;
  /**
   * More than a colour: if it is set, the face also gets lashes and thinner eyebrows, and an open
   * laugh gets an outline. Without it, a closed smile is drawn in a darker tone of the skin.
   */
  lips?: string;
  /** Draws a closed smile instead of an open laugh. */
  quiet?: boolean;
}

/** Draws the portrait of a person from `people`, 100 units wide. */
export function bust(name: string): string {
  // The exclamation mark only silences the type check. A name that is not in `people` gives
  // undefined here, and the next line throws.
  const person = people[name]!;
  const skin = skins[person.skin];
  // Three quarters of the way to a near black, so that the eyebrows can be seen even with blond or
  // white hair, while a trace of its colour remains.
  const ink = mix(person.tint, '#1C1210', 0.75);
  const [behind, before] = hair[person.hair](person.tint);
  const isWrapped = person.hair === 'scarf';
  // The white spot is moved to the upper left in both eyes rather than mirrored, which fits the
  // light of the gradients.
  const eye = (x: number) => ellipse(x, 49, 2.7, 3.4, '#241612') + circle(x - 0.9, 47.7, 1, color.white);
  // The order matters, since later shapes cover earlier ones. The ears are circles around the
  // edges of the face, at x = 28.5 and 71.5, and the face then hides their inner halves. A scarf
  // covers the ears, so they are left out. The beard goes on top of the skin but under the cheeks
  // and the mouth. An open laugh is a dark shape with the teeth on it, and then the outline of the
  // lips.
  const face =
    (isWrapped ? '' : circle(28.5, 51, 4.6, lit(darker(skin, 0.08))) + circle(71.5, 51, 4.6, lit(darker(skin, 0.12)))) +
    path('M28.500 44Q28.500 22 50 22Q71.500 22 71.500 44L71.500 51Q70 74 50 76Q30 74 28.500 51Z', lit(skin)) +
    (person.beard ? beard(person.tint) : '') +
    circle(36, 58, 4.2, '#F0644A40') + circle(64, 58, 4.2, '#F0644A40') +
    eye(40.5) + eye(59.5) +
    (person.lips ? line('M36.500 46.500Q40 43.800 44 46M56 46Q60 43.800 63.500 46.500', '#241612', 1.3) : '') +
    line('M35.500 41.500Q40 38.500 45 40.800M55 40.800Q60 38.500 64.500 41.500', ink, person.lips ? 1.5 : 2.2) +
    line('M49.500 52.500Q47.800 57 51 57.200', darker(skin, 0.34), 1.3) +
    (person.quiet
      ? line('M43.500 63.500Q50 68.500 56.500 63.500', person.lips ?? darker(skin, 0.6), 2)
      : path('M41.500 61.500Q50 64 58.500 61.500Q57.500 70.500 50 70.500Q42.500 70.500 41.500 61.500Z', '#7C2420') + path('M42.500 62.200Q50 64.400 57.500 62.200L57 65.300Q50 66.600 43 65.300Z', color.white) + (person.lips ? line('M41.500 61.500Q50 64 58.500 61.500Q57.500 70.500 50 70.500Q42.500 70.500 41.500 61.500Z', person.lips, 1.2) : ''));
  // The neck comes first, so that the clothes cover its lower end, and its skin is darker than
  // that of the face to set off the chin. The last line follows the neckline in a lighter tone of
  // the clothes.
  const body =
    path('M41 66L59 66L60 84Q50 92 40 84Z', lit(darker(skin, 0.16))) +
    path('M2 106Q4 86 36 80.500Q50 92 64 80.500Q96 86 98 106Z', lit(person.clothes)) +
    line('M36 80.500Q50 92.500 64 80.500', fade(lighter(person.clothes, 0.6), 0.8), 1.8);
  // The layers from back to front: ground, light, hair behind the head, body, face, hair in front,
  // extras. The face has to come after the body, because it covers the top of the neck. Extras are
  // painted in the order of the list, so a later one can cover an earlier one.
  return rect(0, 0, 100, 100, 0, linear(60, ...person.ground)) + lamp(22, 16, 62, 52, color.white, 0.5) +
    behind + (isWrapped ? '' : body) + face + before + (person.with ?? []).map((extra) => extras[extra]()).join('');
}

/**
 * The keys become file names: an entry `x` gives `faces/x.webp`. The system accounts are in the
 * same folder under their numeric IDs, so a key here should not be one of those numbers.
 */
const people: Record<string, Person> = {
  ana: { skin: 'light', hair: 'long', tint: '#4A2A1E', ground: ['#FFC58A', '#E0603A'], clothes: '#8E2C17', with: ['headphones'], lips: '#C93A4A' },
  ben: { skin: 'tan', hair: 'quiff', tint: '#2A1C18', ground: ['#8CC7FF', '#2F66E8'], clothes: '#F4F1EA', beard: true },
  chloe: { skin: 'fair', hair: 'waves', tint: '#C8743A', ground: ['#FFB4D0', '#C94A8A'], clothes: '#2F8F7A', lips: '#D8445A' },
  dina: { skin: 'light', hair: 'scarf', tint: '#D98BA0', ground: ['#D8C2FF', '#7A4FD0'], clothes: '#D98BA0', lips: '#C4485A', quiet: true },
  emir: { skin: 'light', hair: 'side', tint: '#3A2A22', ground: ['#9FE6C0', '#169A6B'], clothes: '#2B3A55', with: ['glasses'] },
  fay: { skin: 'brown', hair: 'curls', tint: '#2A1814', ground: ['#FFE07A', '#E0901E'], clothes: '#C2412D', with: ['earrings'], lips: '#A8303A' },
  gus: { skin: 'fair', hair: 'grey', tint: '#C9C4C0', ground: ['#B8C4D8', '#56688A'], clothes: '#7A3B2A', beard: true, with: ['glasses'], quiet: true },
  hana: { skin: 'fair', hair: 'bob', tint: '#1E1A22', ground: ['#FFD0DC', '#F0708A'], clothes: '#F6E9D8', lips: '#D8344A' },
  ivo: { skin: 'dark', hair: 'short', tint: '#1A1210', ground: ['#FFC46B', '#D8642C'], clothes: '#1F7A6B', with: ['headphones'] },
  jana: { skin: 'fair', hair: 'bun', tint: '#E0B060', ground: ['#A8DCF0', '#3A88C0'], clothes: '#E8637A', lips: '#D0485A' },
  kemal: { skin: 'tan', hair: 'short', tint: '#2A201C', ground: ['#C9B0FF', '#6A40C8'], clothes: '#20242E', beard: true, with: ['shades'] },
  lea: { skin: 'tan', hair: 'waves', tint: '#2E1A18', ground: ['#FFD8A0', '#E8883A'], clothes: '#5A3A9A', with: ['flower'], lips: '#C8384A' },
  malik: { skin: 'tan', hair: 'ghutra', tint: '#F4F1EC', ground: ['#F0D8A0', '#B9793A'], clothes: '#FAF7F0', quiet: true },
  nora: { skin: 'light', hair: 'scarf', tint: '#2F8F88', ground: ['#FFE2B8', '#E8A04A'], clothes: '#2F8F88', lips: '#C0404E' },
  omar: { skin: 'brown', hair: 'curls', tint: '#1E1614', ground: ['#8FE0E8', '#2088A8'], clothes: '#F0A03A' },
  pia: { skin: 'fair', hair: 'long', tint: '#E8C078', ground: ['#FFC0A0', '#E8604A'], clothes: '#FFFFFF', with: ['shades'], lips: '#D8384A' },
  rami: { skin: 'light', hair: 'quiff', tint: '#6A4028', ground: ['#B0E0A0', '#4A9A4A'], clothes: '#C94A3A', with: ['mic'] },
  sara: { skin: 'tan', hair: 'scarf', tint: '#3A3048', ground: ['#F8B8C8', '#B84A78'], clothes: '#3A3048', lips: '#C03A50' },
  tarek: { skin: 'brown', hair: 'ghutra', tint: '#E8E2DA', ground: ['#A0C8F0', '#3A60A8'], clothes: '#F6F2EA', with: ['shades'] },
  una: { skin: 'dark', hair: 'afro', tint: '#241614', ground: ['#FFB06B', '#C0402E'], clothes: '#F4C542', with: ['earrings'], lips: '#A02A3A' },
  vera: { skin: 'fair', hair: 'bob', tint: '#9A3A2A', ground: ['#B8F0D8', '#2FA888'], clothes: '#2A2A3A', with: ['glasses'], lips: '#C83A48', quiet: true },
  yusuf: { skin: 'light', hair: 'side', tint: '#241A18', ground: ['#FFD88A', '#D8902C'], clothes: '#3A5A8A', beard: true },
  zoe: { skin: 'brown', hair: 'bun', tint: '#2A1616', ground: ['#E0B8FF', '#9A4AD8'], clothes: '#F06A4A', with: ['earrings'], lips: '#B8304A' },
  amal: { skin: 'light', hair: 'long', tint: '#2A1A1A', ground: ['#F8C8A0', '#A8503A'], clothes: '#1F5A5A', with: ['earrings'], lips: '#C03848' },
};

// Covers of rooms. The lower third has few details, since the title of the room is there.

const [W, H] = [166, 180];
const sky = (...stops: string[]) => rect(0, 0, W, H, 0, down(...stops));
/**
 * A star uses four rolls, in the order x, y, radius and opacity. Another roll in between, or
 * another order, would change the whole sky for the same seed. With rolls from 0 to 1, the stars
 * stay in the upper 100 of the 180 units, with a radius from 0.4 to 1.2 and an opacity from 0.4 to
 * 1.
 */
const stars = (count: number, seed: number) => {
  const roll = dice(seed);
  return Array.from({ length: count }, () => circle(roll() * W, roll() * 100, 0.4 + roll() * 0.8, fade(color.white, 0.4 + roll() * 0.6))).join('');
};
const moon = (x: number, y: number, r: number) => lamp(x, y, r * 4, r * 4, '#FFE9B8', 0.4) + circle(x, y, r, linear(60, '#FFF8E0', '#FFDC9A'));
/**
 * T mirrors the control point of the first curve, so a rise on the left is followed by a dip on
 * the right, and a negative `rise` turns this around. A curve only gets halfway to its control
 * point: `hill(122, 34, ...)` has its top at 122 - 17 = 105, not at 88. The shape is closed along
 * the lower edge of the cover.
 */
const hill = (y: number, rise: number, c: string) => path(`M0 ${y}Q${W * 0.3} ${y - rise} ${W * 0.55} ${y}T${W} ${y - rise * 0.4}L${W} ${H}L0 ${H}Z`, c);
/**
 * A beam starts 6 units wide above the upper edge and widens until y = 150, where it has faded out
 * completely, so its lower end leaves no hard edge. `from` has to be the left end and `to` the
 * right one, or the sides would cross.
 */
const beam = (x: number, from: number, to: number, c: string) => polygon([[x - 3, -4], [x + 3, -4], [to, 150], [from, 150]], down(fade(c, 0.55), fade(c, 0)));
const floor = (c: string, y = 138) => ellipse(W / 2, y, 74, 16, linear(90, fade(c, 0.9), fade(c, 0.15)));
const thing = (name: string, x: number, y: number, size: number) => shadow(emoji(name, x, y, size), 3, 4, '#00000080');
const string = (y: number, sag: number) =>
  path(`M-4 ${y}Q${W / 2} ${y + sag} ${W + 4} ${y}`, { stroke: '#FFFFFF66', width: 0.8 }) +
  [0.1, 0.26, 0.42, 0.58, 0.74, 0.9].map((t) => {
    // The cord is a quadratic curve with both ends at y and its control point at y + sag, so at t
    // it is 2 * sag * t * (1 - t) below its ends. The bulbs hang 3 units lower. For `string(26,
    // 26)` the first one, at t = 0.1, is at 26 + 4.68 + 3 = 33.68. Another shape of the cord needs
    // another formula here.
    const [x, hang] = [t * W, y + 2 * sag * t * (1 - t) + 3];
    return lamp(x, hang, 12, 12, '#FFC46B', 0.8) + circle(x, hang, 2.2, '#FFF0C8');
  }).join('');

/**
 * The key is the file name of the cover, and the parts of a string are painted from left to right,
 * so the sky comes first. In `city`, a house has 24 places for windows in 3 columns. The test with
 * % 4 lights 6 of them, and i * 5 shifts the pattern from house to house. In `football`, only the
 * strips 0, 2 and 4 are painted, which makes the lawn striped.
 */
const rooms: Record<string, string> = {
  stage: sky('#3A1B5C', '#6A2560 45%', '#1C0E26') + beam(30, 10, 80, '#FF9AC1') + beam(136, 86, 156, '#9AC8FF') + beam(83, 50, 116, '#FFE2A0') + bokeh(W, 110, 18, '#FFD0E8', 5, 7, 0.4) + floor('#E86AA0') + thing('studio-microphone', 83, 88, 74),
  tea: sky('#5A2A1C', '#8A4526 50%', '#2A140C') + string(26, 26) + lamp(83, 100, 90, 60, '#FFB45C', 0.5) + floor('#D88A4A') + thing('teapot', 66, 102, 58) + thing('teacup-without-handle', 116, 116, 32),
  games: sky('#1A2A6C', '#2F50C8 45%', '#0E1436') + rays(83, 84, 130, 18, '#8CC7FF', 0.3) + bokeh(W, 130, 14, '#8CFFE8', 9, 6, 0.4) + floor('#5A9BFF') + thing('video-game', 83, 92, 84) + thing('game-die', 130, 48, 26) + thing('joystick', 36, 46, 28),
  football: sky('#0E3A5A', '#1F6A8A 45%', '#123A2A') + beam(14, 20, 90, '#FFFFFF') + beam(152, 76, 146, '#FFFFFF') + path(`M0 120L${W} 120L${W} ${H}L0 ${H}Z`, down('#3FA65A', '#14502C')) + [0, 2, 4].map((i) => rect(i * 33, 120, 33, 60, 0, '#FFFFFF14')).join('') + thing('soccer-ball', 83, 98, 62) + thing('trophy', 132, 62, 32),
  desert: sky('#1E1648', '#6A3468 50%', '#E07A4A 72%', '#5A2418') + stars(46, 4) + moon(122, 36, 13) + hill(122, 34, '#B85A38') + hill(140, -18, '#7E3424') + thing('two-hump-camel', 66, 104, 46) + thing('palm-tree', 132, 98, 44),
  city: sky('#141238', '#4A2A6A 55%', '#E0705A 88%') + stars(30, 8) + moon(40, 34, 9) + [[0, 26, 84], [24, 22, 62], [44, 28, 96], [70, 24, 48], [92, 30, 76], [120, 20, 56], [138, 30, 88]].map(([x, w, top], i) => rect(x, top, w, 150, 1.5, down(i % 2 ? '#2A2052' : '#221A46', '#0E0A20')) + Array.from({ length: 24 }, (_, k) => (k * 7 + i * 5) % 4 ? '' : rect(x + 4 + (k % 3) * 7, top + 6 + Math.floor(k / 3) * 9, 3.4, 4.6, 0.6, '#FFD88A')).join('')).join(''),
  party: sky('#A8325A', '#E0604A 50%', '#5A1A38') + rays(83, 80, 140, 16, '#FFE2A0', 0.3) + confetti(W, 130, 60, 5) + thing('balloon', 40, 62, 50) + thing('balloon', 128, 52, 42) + floor('#FFB08A') + thing('birthday-cake', 83, 98, 62),
  coffee: sky('#FFD9A8', '#E8A468 50%', '#6A3A22') + polygon([[20, -5], [70, -5], [150, 150], [60, 150]], down(fade(color.white, 0.4), fade(color.white, 0))) + lamp(30, 10, 90, 70, color.white, 0.6) + floor('#8A4A2A') + thing('hot-beverage', 80, 94, 74) + thing('croissant', 134, 122, 30),
  beach: sky('#FF8A6A', '#FFC07A 40%', '#3AA0A8 62%', '#1A4A5A') + circle(83, 78, 24, down('#FFF4C8', '#FFC45A')) + lamp(83, 78, 80, 60, '#FFE2A0', 0.6) + rect(0, 92, W, 90, 0, down('#2F98A8', '#12485A')) + waves(W, 110, 8, color.white, 6, 0.5, 1) + path(`M0 150Q50 126 ${W} 142L${W} ${H}L0 ${H}Z`, down('#F0C890', '#A8703A')) + thing('palm-tree', 36, 90, 84) + thing('umbrella-on-ground', 122, 122, 40),
  vinyl: sky('#3A1410', '#8E2C17 50%', '#1C0C0A') + lamp(50, 30, 110, 80, '#FF9A5A', 0.5) + shadow(circle(83, 84, 52, linear(60, '#4A4048', '#141014')), 4, 6, '#00000099') + [46, 40, 34, 28].map((r) => circle(83, 84, r, { stroke: '#FFFFFF1C', width: 1 })).join('') + circle(83, 84, 18, linear(60, '#FFD88A', '#D8742C')) + circle(83, 84, 3, '#2A1410') + path('M146 20L146 60L112 96', { stroke: '#D8D0D0', width: 3.4 }) + bars(83, 166, [10, 18, 26, 16, 30, 22, 12, 20, 28, 14, 8], 4, 4, '#FFB45C55'),
  campfire: sky('#0E1838', '#2A3A6A 55%', '#3A2A30') + stars(60, 11) + hill(104, 46, '#1C2A50') + hill(122, -26, '#141C38') + thing('evergreen-tree', 24, 102, 50) + thing('evergreen-tree', 148, 98, 56) + lamp(83, 116, 90, 60, '#FF9A4A', 0.7) + thing('fire', 88, 108, 46) + thing('tent', 48, 112, 36),
  poetry: sky('#123A38', '#2A7068 48%', '#0C2422') + lamp(120, 20, 110, 90, '#FFE2A0', 0.4) + [0, 1, 2].map((i) => circle(83, 86, 40 + i * 20, { stroke: fade('#FFE2A0', 0.24 - i * 0.06), width: 1 })).join('') + floor('#4AA090') + thing('scroll', 76, 92, 72) + thing('feather', 122, 66, 46) + thing('candle', 30, 112, 34),
};

// Banners. Their pictures are at both ends, so that the title in the middle stays readable.

const banner = (title: string, ground: string[], c: string, body: string) => pic(343, 100, rect(0, 0, 343, 100, 0, linear(20, ...ground)) + lamp(60, 0, 180, 110, c, 0.5) + bokeh(343, 100, 16, '#FFFFFF', 7, 5, 0.3) + body + shadow(text(title, 171, 46, 26, color.white, { weight: 800 }), 1, 3, '#00000080'), { density: 2, quality: 82, limit: 20_000 });
/**
 * Unlike the rooms, these values are finished pictures with their own size and limits, and the
 * export takes them as they are. `luck` doesn't use `banner`, because it is a strip of 375 x 44
 * with its own layout.
 */
const banners = {
  stars: banner('Vomo Stars', ['#5A1A6A', '#C0406A 55%', '#F08A4A'], '#FF9AC1', [70, 172, 274].map((x) => polygon([[x - 4, -4], [x + 4, -4], [x + 44, 104], [x - 44, 104]], down('#FFFFFF40', '#FFFFFF00'))).join('') + bars(172, 84, [14, 24, 36, 52, 30, 44, 60, 44, 30, 52, 36, 24, 14], 5, 6, '#FFFFFF59') + thing('studio-microphone', 58, 52, 74) + thing('star', 286, 46, 60)),
  rocket: banner('Coin Rush', ['#141238', '#3A2A8A 55%', '#7A4AE0'], '#8CC7FF', waves(343, 74, 10, '#FFFFFF', 6, 0.4, 1) + thing('rocket', 66, 50, 78) + [[250, 68, 32], [284, 42, 40], [318, 68, 34]].map(([x, y, size]) => coin(x, y, size)).join('') + confetti(343, 100, 40, 3)),
  gifts: banner('Gift Week', ['#0E4A4A', '#1F8A78 55%', '#7AD08A'], '#FFE2A0', rays(172, 50, 200, 18, '#FFFFFF', 0.16) + thing('wrapped-gift', 62, 52, 72) + thing('crown', 282, 50, 66) + confetti(343, 100, 46, 9)),
  luck: pic(375, 44, rect(0, 0, 375, 44, 0, linear(0, '#0E4A3A', '#1F8A58 50%', '#0E4A3A')) + lamp(188, 22, 200, 60, '#D8FF8A', 0.5) + rays(188, 22, 240, 22, '#FFFFFF', 0.12) + confetti(375, 44, 26, 5) + [[28, 20], [64, 30], [311, 30], [347, 20]].map(([x, y]) => thing('four-leaf-clover', x, y, 30)).join('') + coin(100, 22, 28) + coin(275, 22, 28) + shadow(text('x2  x10  x50', 188, 23, 20, '#FFF3A8', { weight: 800 }), 1, 2, '#00000080'), { density: 2, quality: 82, limit: 12_000 }),
};

/** The emoji of the test servers, as names of Fluent Emoji. As pictures, they look the same on every computer. */
const signs = {
  '⚽': 'soccer-ball', '✊': 'raised-fist', '🎰': 'slot-machine', '🌃': 'night-with-stars', '🌈': 'rainbow', '🌉': 'bridge-at-night', '🌍': 'globe-showing-europe-africa', '🌙': 'crescent-moon',
  '🌟': 'glowing-star', '🌹': 'rose', '🎁': 'wrapped-gift', '🎂': 'birthday-cake', '🎉': 'party-popper', '🎖': 'military-medal', '🎙': 'studio-microphone',
  '🎤': 'microphone', '🎮': 'video-game', '🏅': 'sports-medal', '🏇': 'horse-racing', '🏜': 'desert', '🐎': 'horse', '🐪': 'camel', '🐫': 'two-hump-camel',
  '👑': 'crown', '💬': 'speech-balloon', '📖': 'open-book', '📣': 'megaphone', '📱': 'mobile-phone', '🕊': 'dove', '🖼': 'framed-picture',
  '😀': 'grinning-face', '😂': 'face-with-tears-of-joy', '😍': 'smiling-face-with-heart-eyes', '😎': 'smiling-face-with-sunglasses', '😡': 'pouting-face',
  '😭': 'loudly-crying-face', '😴': 'sleeping-face', '🚪': 'door', '🛡': 'shield', '🤔': 'thinking-face', '🤝': 'handshake', '🤯': 'exploding-head',
  '🥳': 'partying-face', '🦁': 'lion', '🦅': 'eagle', '🦊': 'fox', '🧸': 'teddy-bear',
};

/** Avatars of the system accounts that send messages to users, by user ID. */
const assistants: Record<string, [icon: string, from: string, to: string]> = {
  10001: ['wallet', '#FFC46B', '#D9791C'],
  10002: ['users-three', '#8CC7FF', '#2F66E8'],
  10003: ['chat-teardrop-dots', '#FF9CB8', '#C93A6A'],
};

/** Colours of the level badges, from the lowest to the highest. Higher badges also have more decoration. */
const metals = [['#F3C9A4', '#9A5B2E'], ['#F4F7FF', '#7C8BA8'], ['#A9F0CF', '#12805A'], ['#A8D0FF', '#2757C9'], ['#E2BDFF', '#7430CF'], ['#FFE9A8', '#D0780F']] as const;
/**
 * The emblems are drawn for the inner disc of a medal, which has its centre at 30, 31 and a radius
 * of 14.5. The keys are part of the file names of the levels.
 */
const emblems = {
  active: () => emoji('high-voltage', 30, 31, 22),
  charm: () => emoji('sparkling-heart', 30, 32, 22),
  wealth: () => coin(30, 31, 21),
};
/**
 * `tier` is an index into `metals`, from 0 to 5, while the file names count from 1: tier 2 is in
 * `charm3.webp`. A tier outside this range throws at the first line.
 */
const medal = (emblem: () => string, tier: number) => {
  const [light, dark] = metals[tier]!;
  // Wings and laurel come before the disc, so that it covers their inner ends, and the crown comes
  // last. Tier 0 is a plain disc, tier 1 adds the laurel, tier 2 a crown, and tier 3 the wings.
  // After that only the sizes and the wings' last argument grow: the crown goes from 16 at tier 2
  // to 22 at tier 5.
  const body =
    (tier > 2 ? wings(30, 29, 60, linear(20, light, dark), tier + 1) : '') +
    (tier > 0 ? laurel(30, 31, 19, linear(60, light, dark)) : '') +
    circle(30, 31, 18, linear(60, '#FFFFFF', `${light} 35%`, dark)) + circle(30, 31, 14.5, linear(60, mix(dark, '#000000', 0.2), mix(dark, '#000000', 0.6))) +
    emblem() + (tier > 1 ? crown(30, 10, 12 + 2 * tier, linear(60, '#FFF7D6', '#F6C453 55%', '#C9832C')) : '');
  // SVG scales first and moves afterwards. The centre of the disc goes from 30, 31 to 30.1, 32.27,
  // so the medal gets bigger but stays about in the middle of the 60 units.
  return square(60, `<g transform="translate(-5 -4) scale(1.17)">${body}</g>`);
};

/**
 * The paths have to be unique, since a later entry replaces an earlier one with the same path. An
 * emoji is named after its first code point in hexadecimal: the soccer ball gives
 * `emoji/26bd.webp`. Two signs that start with the same code point would therefore end up in one
 * file. The three emblems and six metals make 18 medals; the small pictures without a number are
 * separate drawings.
 */
export default family('demo', 'page', {
  ...Object.fromEntries(Object.entries(assistants).map(([id, [sign, from, to]]) => [`faces/${id}.webp`, square(56, rect(0, 0, 56, 56, 0, linear(55, from, to)) + icon(sign, 28, 28, 32, color.white, 'fill'))])),
  ...Object.fromEntries(Object.entries(signs).map(([sign, name]) => [`emoji/${sign.codePointAt(0)!.toString(16)}.webp`, square(60, emoji(name, 30, 30, 54))])),
  'emoji/1fa99.webp': square(60, coin(30, 30, 52)),
  ...Object.fromEntries(Object.keys(people).map((name) => [`faces/${name}.webp`, pic(100, 100, bust(name), { density: 2.6, quality: 82, limit: 15_000 })])),
  ...Object.fromEntries(Object.entries(rooms).map(([name, body]) => [`covers/${name}.webp`, pic(W, H, body, { density: 2.4, quality: 78, limit: 15_000 })])),
  ...Object.fromEntries(Object.entries(banners).map(([name, picture]) => [`banners/${name}.webp`, picture])),
  ...Object.fromEntries(Object.entries(emblems).flatMap(([kind, emblem]) => metals.map((_, tier) => [`levels/${kind}${tier + 1}.webp`, medal(emblem, tier)]))),
  'levels/active.webp': square(18, emoji('high-voltage', 8, 9, 15), { density: 8 }),
  'levels/charm.webp': square(18, emoji('sparkling-heart', 8, 9, 14), { density: 8 }),
  'levels/wealth.webp': square(18, coin(8, 9, 13.5), { density: 8 }),
}, 'demo');
