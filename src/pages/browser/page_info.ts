import { jsonObject } from '../../model/record'
import { parseLink } from '../../utils/link_handle'

/** What an address says about the look of its page, in its parameter "webviewinfo". */
export function pageInfoOf(address: string): Readonly<Record<string, unknown>> | undefined {
  try {
    return jsonObject.read(JSON.parse(parseLink(address)?.searchParams.get('webviewinfo') ?? ''))
  } catch {}
}
