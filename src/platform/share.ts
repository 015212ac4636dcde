/** Hands a text to another application. Where there is no way to do so, nothing happens. */
export const share = {
  async text(text: string): Promise<void> {
    const { Share } = await import('@capacitor/share')
    await Share.share({ text }).catch(() => {}) // also when the user turns away
  },
}
