/**
 * Handles a link to the application in a web page that the application shows: the browser then loads a second copy of
 * the application into the frame of that page. This copy asks the outer application to open the link and to close the
 * page.
 */
export function leaveFrame(location: string): void {
  const ask = (type: string, data = '') =>
    parent.postMessage({ channel: 'vomoBridge', text: JSON.stringify({ type, data }) }, '*')
  if (location) ask('jumpNativePage', `vomo://${location}`)
  ask('close')
}
