declare global {
  interface Window {
    Capacitor?: {
      isNativePlatform(): boolean
      /** Calls a native plug-in that has no JavaScript module. */
      nativePromise<T = { value: string | null }>(plugin: string, method: string, options?: object): Promise<T>
      /** Like `nativePromise`, for a method that responds several times. */
      nativeCallback<T>(
        plugin: string,
        method: string,
        options: object,
        listener: (data: T | null, error?: unknown) => void,
      ): string
      /** Returns an address by which the web view can load a file of the phone. */
      convertFileSrc(path: string): string
    }
  }
}

/**
 * True in the Android package. There, the modules of this folder call native plug-ins; otherwise they use the browser.
 * Tests replace the functions of a module's object.
 */
export const isNative: boolean = globalThis.window?.Capacitor?.isNativePlatform() ?? false
