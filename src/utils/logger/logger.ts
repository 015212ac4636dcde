import { withoutSecrets } from './without_secrets'

const shortForm = (event: string, message: string) => `event:${event}\nmsg:${message}`
const longForm = (event: string, message: string, error: unknown = null) =>
  `${shortForm(event, message)}\nexception:${error}\n${(error as Error | null)?.stack ?? null}`

type Level = 'error' | 'net' | 'user' | 'debug' | 'perf'

/**
 * Writes the diagnostic log on the phone. It is uploaded when the user sends it from the settings or with a report, or
 * when the server asks for it. Logging never throws.
 */
export class Logger {
  /** Whether anything is logged. The server decides. While it is false, log texts aren't even built. */
  static isEnabled = false
  static write = (level: Level, record: string): void => {
    const text = `${new Date().toISOString()} ${level}\n${withoutSecrets(record)}\n\n`
    import('./log_file').then(
      ({ logFile }) => logFile.write(text),
      () => {},
    )
  }

  static error = (event: string, message: string, error?: unknown) =>
    Logger.#log('error', longForm, event, message, error)
  static network = (event: string, message: string, error?: unknown) =>
    Logger.#log('net', longForm, event, message, error)
  static user = (event: string, message: string, error?: unknown) =>
    Logger.#log('user', longForm, event, message, error)
  static debug = (event: string, message: string) => Logger.#log('debug', shortForm, event, message)
  static performance = (event: string, message: string) => Logger.#log('perf', shortForm, event, message)

  static #log(level: Level, form: typeof longForm, ...[event, message, error]: Parameters<typeof longForm>) {
    if (Logger.isEnabled) Logger.write(level, form(event, message, error))
  }

  /** Converts a value to text and cuts that after 300 characters. */
  static truncate(value: unknown): string {
    const text = value == null ? '' : String(value)
    return text.length > 300 ? `${text.slice(0, 300)}...` : text
  }
}
