export const CommonUtils = {
  /** Adds parameters to a web address. They take the place of those of the same name. */
  changeToURL(address: string, parameters: Readonly<Record<string, string>>): string {
    const url = new URL(address)
    for (const [name, value] of Object.entries(parameters)) url.searchParams.set(name, value)
    return url.href
  },
}
