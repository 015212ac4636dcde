/**
 * Called if the application was loaded into a frame of itself, because the user has tapped a link to it in an embedded
 * web page. Asks the outer application to open the link and to close the web page.
 */
export function leaveFrame(location: string): void {
  const ask = (type: string, data = '') =>
    parent.postMessage({ channel: 'vomoBridge', text: JSON.stringify({ type, data }) }, '*')
  if (location) ask('jumpNativePage', `vomo://${location}`)
  ask('close')
}
