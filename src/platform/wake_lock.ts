let last: Promise<unknown> = Promise.resolve()

export const wakeLock = {
  /** Keeps the screen on, or lets it go dark again. A phone that refuses merely goes dark. */
  set(isOn: boolean): void {
    last = last
      .then(() => import('@capacitor-community/keep-awake'))
      .then(({ KeepAwake }) => (isOn ? KeepAwake.keepAwake() : KeepAwake.allowSleep()))
      .catch(() => {})
  },
}
