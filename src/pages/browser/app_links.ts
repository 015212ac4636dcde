import { anyJson, or, record, text } from '#/model/record'
import { otherApps } from '#/platform/other_apps'
import { LinkHandle, parseLink } from '#/utils/links/link_handle'
import { type Text, tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Beginnings of links that web pages may open in other applications. */
const schemes = [
  'snssdk',
  'whatsapp://',
  'fb-messenger://',
  'fb://',
  'twitter://',
  'tg:',
  'tiktok://',
  'line://',
  'zalo://',
  'instagram://',
]

/** Converts an Android link such as `intent://send#Intent;scheme=whatsapp;end` to `whatsapp://send`. */
function convertIntentToScheme(link: string): string {
  const scheme = /scheme=([^;]+)/.exec(link)?.[1]
  const body = /intent:\/\/([^#]+)/.exec(link)?.[1]
  return scheme && body ? `${scheme}://${body}` : link
}

/** Whether a web page may open this link in the browser or in another application. */
const mayLeave = (link: string) =>
  parseLink(link) !== undefined && [...schemes, 'https://', 'http://'].some((start) => link.startsWith(start))

/**
 * Opens a link that the user has tapped in a web page: web addresses on a new page of this application, links with one
 * of the `schemes` in another application. Ignores all others.
 */
export function followLink(link: string): void {
  const target = link.startsWith('intent://') ? convertIntentToScheme(link) : link
  if (/^https?:/.test(target)) LinkHandle.openUrl(target)
  else if (mayLeave(target)) void openOutside(target)
}

/** Opens a link in the browser or in another application. Shows `refusal` as a toast if that fails or isn't allowed. */
export async function openOutside(link: string, refusal: Text = 'App not installed'): Promise<void> {
  if (!mayLeave(link) || !(await otherApps.open(link))) showCenterToast(tr(refusal))
}

class Shared extends record('Shared', { appName: text, description: or(anyJson, ''), linkUrl: text }) {}

/**
 * Shares a link for a web page: opens the messenger or social network that the page names, where the user can send it.
 */
export function shareToApp(data: unknown): Promise<void> | undefined {
  const { appName, description, linkUrl } = Shared.fromJson(data)
  const link = encodeURIComponent(linkUrl)
  const message = encodeURIComponent(`${description} ${linkUrl}`)
  const links: Readonly<Record<string, string>> = {
    whatsapp: `whatsapp://send?text=${message}`,
    messenger: `fb-messenger://share/?link=${link}`,
    facebook: `fb://facewebmodal/f?href=${link}`,
    twitter: `twitter://post?message=${message}`,
  }
  const target = links[appName.toLowerCase()]
  if (target) return openOutside(target)
  showCenterToast(tr('Unsupported app'))
}
