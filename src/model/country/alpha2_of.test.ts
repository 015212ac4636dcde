import { expect, test } from 'vitest'
import { alpha2Of } from './alpha2_of'

test.each(['tr TR', 'SAU SA', 'tur TR', 'ARE AE', 'IDN ID', 'UKR UA', 'DEU DE', 'SRB RS'])(
  'country codes: %s',
  (pair) => {
    const [code = '', short] = pair.split(' ')
    expect(alpha2Of(code)).toBe(short)
  },
)
