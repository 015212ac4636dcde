/** Receives the errors that nobody else deals with. */
export interface CrashReporter {
  recordError(error: unknown): void
  setUserIdentifier(identifier: string): void
}

export const crashReporter: CrashReporter = {
  recordError: (error) => console.error(error),
  setUserIdentifier() {},
}
