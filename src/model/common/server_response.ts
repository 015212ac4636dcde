import { type Field, int, mainList, opt, record, text } from '#/model/record'

export class BaseServerResponse extends record('BaseServerResponse', {
  code: int,
  message: opt(text),
  timestamp: text,
}) {}

/** The envelope of a reply with the given data. */
export const serverResponse = <F extends Field>(data: F) =>
  record('ServerResponse', { code: int, message: text, timestamp: text, traceId: opt(text), data: opt(data) })

export const serverPage = <F extends Field>(item: F) =>
  record('ServerPageResponse', { total: int, list: opt(mainList(item)) })
