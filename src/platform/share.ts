/** Opens the phone's dialog to send a text by another application. Does nothing if the device has no such dialog. */
export const share = {
  async text(text: string): Promise<void> {
    const { Share } = await import('@capacitor/share')
    await Share.share({ text }).catch(() => {}) // rejects if the user cancels
  },
}
