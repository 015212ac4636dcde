// Builds the application's flags and its list of countries. To run it: npm install && npm run build
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { countries } from 'countries-list'
import sharp from 'sharp'

const flags = 'node_modules/flag-icons/flags/4x3'
const out = '../../public/assets/flags'
mkdirSync(out, { recursive: true })
const codes = readdirSync(flags).map((file) => file.replace('.svg', '')).filter((code) => code.length === 2)
await Promise.all(codes.map((code) => sharp(`${flags}/${code}.svg`, { density: 60 }).resize(120, 90).webp({ quality: 80 }).toFile(`${out}/${code}.webp`)))

/** Codes of territories without phone numbers of their own. They are left out of the list. */
const left = new Set('AQ BV GS HM TF UM PN IO SJ EH'.split(' '))
const rows = Object.entries(countries)
  .filter(([code, { phone }]) => phone[0] && !left.has(code) && codes.includes(code.toLowerCase()))
  .map(([code, { name, phone }]) => ({ name, dial: `+${phone[0]}`, code }))
  .sort((a, b) => a.name.localeCompare(b.name, 'en'))
writeFileSync(
  '../../src/model/country/countries.ts',
  `/** All countries, sorted by their English names. */
export const countries = [
${rows.map(({ name, dial, code }) => `  { name: ${JSON.stringify(name)}, dialCode: '${dial}', isoCode: '${code}' },`).join('\n')}
] as const satisfies readonly Country[]

export interface Country {
  readonly name: string
  readonly dialCode: string
  readonly isoCode: string
}
`)
console.log(`${codes.length} flags, ${rows.length} countries`)
