import { expect, test } from 'vitest'
import { dateTime } from './datetime'

test.each([
  ['2024-03-01', '2024-03-01T00:00:00.000'],
  ['2024-03-01 10:20:30', '2024-03-01T10:20:30.000'],
  ['2024-03-01T10:20Z', '2024-03-01T10:20:00.000Z'],
  ['2024-03-01T10:20:30+03:00', '2024-03-01T07:20:30.000Z'],
  ['2024-03-01T23:20:30.5-0130', '2024-03-02T00:50:30.500Z'],
  ['2024-03-01T10:20:30.1234567Z', '2024-03-01T10:20:30.123456Z'],
])('%s is read as %s', (given, written) => {
  expect(dateTime.read(given)).toBe(written)
  expect(dateTime.read(written)).toBe(written)
})

test.each([
  [1_709_288_430_000, TypeError],
  ['yesterday', SyntaxError],
  ['2024-13-01', SyntaxError],
])('%s is not a valid time', (json, error) => expect(() => dateTime.read(json)).toThrow(error))
