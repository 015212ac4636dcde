/** The digits of what was typed or pasted, as the server wants them. Arabic keyboards have signs of their own for them. */
export const digitsIn = (text: string, length: number): string =>
  text
    .replace(/[٠-٩۰-۹]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/\D/g, '')
    .slice(0, length)

/** The digits of a phone number, without the code of its country. While that is being typed, it stands there. */
export function nationalNumber(text: string, areaCode: string): string {
  const digits = digitsIn(text, 20)
  const isInternational = /^\s*\+/.test(text)
  if (isInternational && digits !== areaCode && areaCode.startsWith(digits)) return `+${digits}`
  const code = isInternational ? areaCode : /^\s*00/.test(text) ? `00${areaCode}` : undefined
  return (code && digits.startsWith(code) ? digits.slice(code.length) : digits).slice(0, 12)
}
