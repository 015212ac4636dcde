import { useWatch } from '#/state/use_state_object'
import { sheetCommands } from './commands'
import { useWebPage } from './use_web_page'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  title: string
  /**
   * Closes the view when the page asks for it. Without this function, a page that fails to load shows nothing, not even
   * an error.
   */
  close?: () => void
  hideProgress?: boolean
}

/** A web page as a part of another view, for example in a sheet. */
export function EmbeddedWebPage({ url, title, close, hideProgress = true }: Props) {
  const page = useWebPage({ address: url, commands: sheetCommands, close: () => close?.() })
  if (useWatch(page) === 'failed' && !close) return null
  return <WebPageFrame page={page} title={title} hideProgress={hideProgress} />
}
