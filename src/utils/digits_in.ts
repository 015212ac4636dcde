/** The digits of what was typed or pasted, as the server wants them. Arabic keyboards have signs of their own for them. */
export const digitsIn = (text: string, length: number): string =>
  text
    .replace(/[٠-٩۰-۹]/g, (digit) => `${digit.charCodeAt(0) % 16}`)
    .replace(/\D/g, '')
    .slice(0, length)
