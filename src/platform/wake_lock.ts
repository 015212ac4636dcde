import { inTurn } from '#/utils/sharing'

const change = inTurn()

export const wakeLock = {
  /** Keeps the screen on, or lets it go dark again. A phone that refuses merely goes dark. */
  set(isOn: boolean): void {
    change(async () => {
      const { KeepAwake } = await import('@capacitor-community/keep-awake')
      await (isOn ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
    }).catch(() => {})
  },
}
