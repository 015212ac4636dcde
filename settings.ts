import { join } from 'node:path'
import { loadEnvFile } from 'node:process'

// Variables that are already set keep their values.
loadEnvFile(join(import.meta.dirname, '.env'))

const isOrigin = (text: string) => /^[^,;]+$/.test(text) && URL.canParse(text) && new URL(text).origin === text
const isHost = (text: string) => isOrigin(`https://${text}`) && !text.includes(':') // no port
const isAddress = (text: string) => /^https?:(?!.*[,;]http)/.test(text) && URL.canParse(text)
const isYesOrNo = (text: string) => /^(yes|no)$/.test(text)

/** The required form of some settings. Without this check, a typo would only show while the application runs. */
const forms: [isRight: (text: string) => boolean, form: string, names: string][] = [
  [isOrigin, 'an origin like https://api.example.com, without a slash at its end', 'WEB_HOST PAGE_HOSTS MAP_HOST'],
  [isHost, 'a host like pictures.example.com', 'PICTURE_HOSTS PING_HOSTS'],
  [isAddress, 'an address like https://example.com/game/', 'TOKEN_GAMES TICKET_GAMES CASHIERS SUPPORT_CHATS MAP_TILES'],
  [isYesOrNo, '"yes" or "no"', 'WEB_CASHIERS'],
]

/** Returns a setting of `.env`, or an empty text. Throws if its value has the wrong form. */
export function setting(name: string): string {
  const value = process.env[name] ?? ''
  const [isRight, form] = forms.find(([, , names]) => names.split(' ').includes(name)) ?? []
  const wrong = value && isRight ? value.split(' ').find((part) => !isRight(part)) : undefined
  const hint = wrong && /[,;]/.test(wrong) ? '. Separate the entries of a list by spaces' : ''
  if (wrong !== undefined) throw new Error(`${name}: "${wrong}" isn't ${form}${hint}`)
  return value
}
