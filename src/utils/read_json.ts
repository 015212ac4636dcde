/**
 * Reads what servers and other phones have written. Their ids may be longer than a number holds exactly: one of 16 digits
 * or more stays a text, which `int` takes too, since ids are only compared and handed on.
 */
export const readJson = (json: string): any =>
  JSON.parse(/\d{16}/.test(json) ? json.replace(/("\w*id"\s*:\s*)(\d{16,})(?=\s*[,}])/gi, '$1"$2"') : json)

export const isLongId = (value: unknown): value is string => typeof value === 'string' && /^\d{16,}$/.test(value)
