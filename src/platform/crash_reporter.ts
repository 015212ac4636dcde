import { withoutSecrets } from '#/utils/logger/without_secrets'
import { isNative } from './native'

/** Sends errors to the crash reporting service. In a browser, writes them to the console. */
export interface CrashReporter {
  recordError(error: unknown): void
  setUserIdentifier(identifier: string): void
}

const browserReporter: CrashReporter = {
  recordError: (error) => console.error(error),
  setUserIdentifier() {},
}

const plugin = () => import('@capacitor-firebase/crashlytics')
const capacitorReporter: CrashReporter = {
  recordError(error) {
    const { stack = '' } = ((error as Error | null)?.cause ?? error ?? {}) as Error
    const message = withoutSecrets(`${error}\n${stack}`)
    void plugin().then(({ FirebaseCrashlytics }) => FirebaseCrashlytics.recordException({ message }).catch(() => {}))
  },
  setUserIdentifier(userId) {
    void plugin().then(({ FirebaseCrashlytics }) => FirebaseCrashlytics.setUserId({ userId }).catch(() => {}))
  },
}

export const crashReporter = isNative ? capacitorReporter : browserReporter
