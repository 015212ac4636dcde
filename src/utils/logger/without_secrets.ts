const rules: readonly [RegExp, string][] = [
  // The query and hash of an address, which may contain tokens, phone numbers or search texts.
  [/(\b[a-z]+:\/\/[^\s?#"'<>]+)[?#][^\s"'<>]*/gi, '$1?…'],
  [/\b(\w*(?:token|passw|secret|sig|phone|smscode|authorization)\w*"?\s*[=:]\s*)("[^"]*"|\S+( \S+)?)/gi, '$1…'],
  [/\+\d[\d ()-]{6,}\d/g, '+…'],
  // Errors of `JSON.parse` quote the text that couldn't be parsed, which may be a private message.
  [/(Unexpected [^,\n]*, ).*( is not valid JSON)/g, '$1…$2'],
]

/** Removes passwords, tokens, phone numbers and private texts from a log entry, since support staff reads the log. */
export const withoutSecrets = (record: string): string =>
  rules.reduce((text, [secret, rest]) => text.replace(secret, rest), record)
