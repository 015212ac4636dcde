/** Shares a text with another application, if the device supports that. */
export const share = {
  async text(text: string): Promise<void> {
    const { Share } = await import('@capacitor/share')
    await Share.share({ text }).catch(() => {}) // rejects if the user cancels
  },
}
