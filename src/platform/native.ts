declare global {
  interface Window {
    Capacitor?: {
      isNativePlatform(): boolean
      /** Calls native code of the package that has no JavaScript of its own. */
      nativePromise(plugin: string, method: string): Promise<{ value: string | null }>
    }
  }
}

/** Whether the application runs in its Android package, where each module here passes to its Capacitor half. */
export const isNative: boolean = globalThis.window?.Capacitor?.isNativePlatform() ?? false
