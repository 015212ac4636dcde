export const CommonUtils = {
  /** Puts values where an address names them: "${roomId}". */
  fillIn: (address: string, values: Readonly<Record<string, string>>): string =>
    address.replace(/\$\{(\w+)\}/g, (hole, name) => values[name] ?? hole),

  /** Adds parameters to a web address. They take the place of those of the same name. */
  changeToURL(address: string, parameters: Readonly<Record<string, string>>): string {
    const url = new URL(address)
    for (const [name, value] of Object.entries(parameters)) url.searchParams.set(name, value)
    return url.href
  },
}
