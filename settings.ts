import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { loadEnvFile } from 'node:process'

// What is set already stays: the shell comes first, then .env.local, then .env.
for (const file of ['.env.local', '.env']) {
  const path = join(import.meta.dirname, file)
  if (existsSync(path)) loadEnvFile(path)
}

/** A setting of `.env`. */
export const setting = (name: string): string => process.env[name] ?? ''
