/**
 * Converts a colour of the server, "#AARRGGBB" or "#RRGGBB" with or without the "#", to CSS. Others become undefined.
 */
export function colorFromString(text: string): string | undefined {
  const [, alpha = '', color] = /^#?([\da-f]{2})?([\da-f]{6})$/i.exec(text.trim()) ?? []
  return color && `#${color}${alpha}`
}
