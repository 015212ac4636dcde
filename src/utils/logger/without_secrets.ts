const rules: readonly [RegExp, string][] = [
  // What an address says after its path: tokens, numbers, what was searched for.
  [/(\b[a-z]+:\/\/[^\s?#"'<>]+)[?#][^\s"'<>]*/gi, '$1?…'],
  [/\b(\w*(?:token|passw|secret|sig|phone|smscode|authorization)\w*"?\s*[=:]\s*)("[^"]*"|\S+( \S+)?)/gi, '$1…'],
  [/\+\d[\d ()-]{6,}\d/g, '+…'],
  // The engine quotes what it could not read.
  [/(Unexpected [^,\n]*, ).*( is not valid JSON)/g, '$1…$2'],
]

/** Support reads the log: it isn't told what opens an account, nor what users write to each other. */
export const withoutSecrets = (record: string): string =>
  rules.reduce((text, [secret, rest]) => text.replace(secret, rest), record)
