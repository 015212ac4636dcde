/**
 * Somebody has followed a link to the application in a web page that it shows. That page closes, and the application goes
 * where the link leads.
 */
export function leaveFrame(location: string): void {
  const ask = (type: string, data = '') =>
    parent.postMessage({ channel: 'vomoBridge', text: JSON.stringify({ type, data }) }, '*')
  if (location) ask('jumpNativePage', `vomo://${location}`)
  ask('close')
}
