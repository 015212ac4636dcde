/*
 * Checks which view `whenEmptyData` picks for each loading state. A value that is present wins
 * over an error or a running load, an error wins over loading, and an empty list is expected in
 * the error branch as `empty`.
 */
import { expect, test } from 'vitest'
import type { AsyncValue } from '#/state/state_object'
import { whenEmptyData } from './vomo_empty_data_widget'

const failure = 'no network'

test.each<[string, AsyncValue<unknown>, string]>([
  ['a first load', { isLoading: true }, 'loading'],
  ['a list', { value: [1] }, 'data [1]'],
  ['an empty list', { value: [] }, 'error empty'],
  ['an empty record', { value: {} }, 'data {}'],
  ['a failure', { error: failure }, 'error no network'],
  ['a refresh of a list', { isLoading: true, value: [1] }, 'data [1]'],
  ['a refresh after a failure', { isLoading: true, error: failure }, 'error no network'],
  ['a refresh that failed', { value: [1], error: failure }, 'data [1]'],
])('%s', (_, state, shown) => {
  // Each callback returns a string, so one comparison covers both the chosen branch and its
  // argument.
  const view = whenEmptyData(state, (value) => `data ${JSON.stringify(value)}`, {
    error: (error) => `error ${error}`,
    loading: () => 'loading',
  })
  expect(view).toBe(shown)
})
