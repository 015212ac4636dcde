/** A colour as servers write it, "#AARRGGBB" or "#RRGGBB" with or without the "#", as one of CSS. */
export function colorFromString(text: string): string | undefined {
  const [, alpha = '', color] = /^#?([\da-f]{2})?([\da-f]{6})$/i.exec(text.trim()) ?? []
  return color && `#${color}${alpha}`
}
