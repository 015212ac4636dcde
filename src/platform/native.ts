declare global {
  interface Window {
    Capacitor?: { isNativePlatform(): boolean }
  }
}

/** Whether the application runs in its Android package, where each module here passes to its Capacitor half. */
export const isNative: boolean = globalThis.window?.Capacitor?.isNativePlatform() ?? false
