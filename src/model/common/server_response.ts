import { type Field, int, mainList, opt, record, text } from '#/model/record'

export class BaseServerResponse extends record('BaseServerResponse', {
  code: int,
  message: opt(text),
  timestamp: text,
}) {}

/** The common structure of all responses, with `data` of the given type. */
export const serverResponse = <F extends Field>(data: F) =>
  record('ServerResponse', { code: int, message: text, timestamp: text, traceId: opt(text), data: opt(data) })

/** A page of a list. `total` is the number of items on all pages. */
export const serverPage = <F extends Field>(item: F) =>
  record('ServerPageResponse', { total: int, list: opt(mainList(item)) })
