import type { CSSProperties } from 'react'
import type { AristocracyType } from '#/model/me/aristocracy'

const looks = {
  baron: ['#ffe2c0', '#d3d3e5', '#657299', '#1b1b27', '#c3c3d9', '#fafbff'],
  count: ['#a8efff', '#b8ffdb', '#65997f', '#13261d', '#b8e5cf', '#f4fffb'],
  marquis: ['#ffcfa8', '#b8caff', '#657299', '#141827', '#b8bfe5', '#f4f8ff'],
  duke: ['#a7dcff', '#d0b8ff', '#53476c', '#121017', '#b8bfe5', '#f4f8ff'],
  king: ['#d3ffa8', '#ffb8b8', '#6c4747', '#171010', '#b8bfe5', '#f4f8ff'],
  emperor: ['#ffcfa8', '#ffdeb8', '#6c5b47', '#171210', '#b8bfe5', '#f4f8ff'],
} as const

/**
 * Returns CSS variables with the colours of a noble grade. Views use them in classes like `text-(--heading)` or
 * `bg-(--fill)`.
 */
export function colorsOf(type: AristocracyType): CSSProperties {
  const [heading, light, line, fill, from, to] = looks[type]
  return {
    '--heading': heading,
    '--light': light,
    '--line': line,
    '--fill': fill,
    '--from': from,
    '--to': to,
  } as CSSProperties
}

/**
 * Returns the name of a noble grade in the file names of backgrounds, where the second grade is called viscount, not
 * count.
 */
const nameOf = (type: AristocracyType) => (type === 'count' ? 'viscount' : type)

export const backgroundOf = (type: AristocracyType) => `assets/images/aristocracy_top_${nameOf(type)}.webp` as const
export const panelOf = (type: AristocracyType) => `assets/images/aristocracy_container_${nameOf(type)}.webp` as const
export const previewOf = (type: AristocracyType) => `assets/images/aristocracy_${type}_preview_bg.webp` as const
