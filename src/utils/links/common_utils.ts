export const CommonUtils = {
  /** Replaces placeholders such as "${roomId}" in an address by their values. Unknown placeholders stay. */
  fillIn: (address: string, values: Readonly<Record<string, string>>): string =>
    address.replace(/\$\{(\w+)\}/g, (hole, name) => values[name] ?? hole),

  /**
   * Adds query parameters to a web address. Replaces existing ones with the same name. Throws if the address is
   * invalid.
   */
  changeToURL(address: string, parameters: Readonly<Record<string, string>>): string {
    const url = new URL(address)
    for (const [name, value] of Object.entries(parameters)) url.searchParams.set(name, value)
    return url.href
  },
}
