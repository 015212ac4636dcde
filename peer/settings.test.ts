import { expect, test, vi } from 'vitest'
import { setting } from '../settings'

test.each([
  ['WEB_HOST', 'https://api.example.com/'],
  ['WEB_HOST', 'api.example.com'],
  ['PAGE_HOSTS', 'https://a.example  https://b.example'],
  ['PICTURE_HOSTS', 'https://pictures.example.com'],
  ['PICTURE_HOSTS', 'a.example.com,b.example.com'],
  ['CASHIERS', 'example.com/pay/'],
  ['CASHIERS', 'https://a.example/pay/,https://b.example/pay/'],
  ['WEB_CASHIERS', 'false'],
])('the setting %s doesn’t accept "%s"', (name, value) => {
  vi.stubEnv(name, value)
  expect(() => setting(name)).toThrow(name)
  vi.unstubAllEnvs()
})
