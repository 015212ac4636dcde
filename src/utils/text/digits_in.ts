/** Returns the first `length` digits of a text. Converts Arabic digits to 0–9, as the server knows only these. */
export const digitsIn = (text: string, length: number): string =>
  text
    .replace(/[٠-٩۰-۹]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/\D/g, '')
    .slice(0, length)

/**
 * Returns the digits of a phone number without the country code, at most 12. While the user is still typing "+" and the
 * code, returns both, so that they can go on.
 */
export function nationalNumber(text: string, areaCode: string): string {
  const digits = digitsIn(text, 20)
  const isInternational = /^\s*\+/.test(text)
  if (isInternational && digits !== areaCode && areaCode.startsWith(digits)) return `+${digits}`
  const code = isInternational ? areaCode : /^\s*00/.test(text) ? `00${areaCode}` : undefined
  return (code && digits.startsWith(code) ? digits.slice(code.length) : digits).slice(0, 12)
}
