declare global {
  interface Window {
    Capacitor?: {
      isNativePlatform(): boolean
      /** Calls a method of a native plug-in, and returns its response. For plug-ins without a JavaScript module. */
      nativePromise<T = { value: string | null }>(plugin: string, method: string, options?: object): Promise<T>
      /** Calls a method of a native plug-in that responds several times, and passes each response to `listener`. */
      nativeCallback<T>(
        plugin: string,
        method: string,
        options: object,
        listener: (data: T | null, error?: unknown) => void,
      ): string
      /** Returns a URL from which the web view can load a file of the phone. */
      convertFileSrc(path: string): string
    }
  }
}

/**
 * True in the Android application. The modules of this folder call native plug-ins then. Otherwise they use the
 * browser.
 */
export const isNative: boolean = globalThis.window?.Capacitor?.isNativePlatform() ?? false
