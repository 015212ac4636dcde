import { useWatch } from '../../state/use_state_object'
import { pageCommands } from './commands'
import { useWebPage } from './use_web_page'
import { WebPageFrame } from './web_page_frame'

/** A web page as a part of another view, which it can't close. */
export function EmbeddedWebPage({ url, title }: { url: string; title: string }) {
  const page = useWebPage({ address: url, commands: pageCommands, close: () => {}, changeBar: () => {} })
  if (useWatch(page) === 'failed') return null
  return <WebPageFrame page={page} address={url} title={title} hideProgress />
}
