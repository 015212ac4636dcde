export const clipboard = {
  async copy(text: string): Promise<void> {
    await (await import('@capacitor/clipboard')).Clipboard.write({ string: text })
  },
}
