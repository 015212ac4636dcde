import { readdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const root = join(import.meta.dirname, '..')

/** Generates types with the paths of all pictures and animations, so that a wrong path is a compile error. */
export function assetTypes(): string {
  const files = readdirSync(join(root, 'public/assets'), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.\w+$/.test(file) && !file.startsWith('flags'))
    .map((file) => `assets/${file.replaceAll('\\', '/')}`)
    .sort()
  const union = (pattern: RegExp) =>
    files
      .filter((file) => pattern.test(file))
      .map((file) => `  | '${file}'\n`)
      .join('')
  return `// Written by \`npm run assets\`.\n/** Path of a picture in the application. */\nexport type AssetImage =\n${union(/\.(webp|png)$/)}
/** Path of an animation in the application. */\nexport type AssetAnimation =\n${union(/\.(svga|pag|mp4|json)$/)}`
}

if (process.argv[1] === import.meta.filename) writeFileSync(join(root, 'src/gen/assets.ts'), assetTypes())
