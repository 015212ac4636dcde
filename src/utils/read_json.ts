/**
 * Parses JSON from servers and other phones. Numbers of 16 digits or more become strings if their field's name ends
 * with "id", since a number can't hold them exactly. Records accept such strings in their `int` fields.
 */
export const readJson = (json: string): any =>
  JSON.parse(/\d{16}/.test(json) ? json.replace(/("\w*id"\s*:\s*)(\d{16,})(?=\s*[,}])/gi, '$1"$2"') : json)

export const isLongId = (value: unknown): value is string => typeof value === 'string' && /^\d{16,}$/.test(value)
