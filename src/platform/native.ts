declare global {
  interface Window {
    Capacitor?: {
      isNativePlatform(): boolean
      /** Calls native code of the package that has no JavaScript of its own. */
      nativePromise<T = { value: string | null }>(plugin: string, method: string, options?: object): Promise<T>
      /** The same for what answers in pieces. */
      nativeCallback<T>(
        plugin: string,
        method: string,
        options: object,
        hear: (data: T | null, error?: unknown) => void,
      ): string
      /** The address at which the web view finds a file of the phone. */
      convertFileSrc(path: string): string
    }
  }
}

/**
 * Whether the application runs in its Android package, where each module here passes to its Capacitor half. Tests replace
 * the functions of a module's object.
 */
export const isNative: boolean = globalThis.window?.Capacitor?.isNativePlatform() ?? false
