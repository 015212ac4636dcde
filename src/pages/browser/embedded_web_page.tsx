import { useWatch } from '#/state/use_state_object'
import { sheetCommands } from './commands'
import { useWebPage } from './use_web_page'
import { WebPageFrame } from './web_page_frame'

interface Props {
  url: string
  title: string
  /** Without one, the page can't close anything, and leaves its place empty when it doesn't come. */
  close?: () => void
  hideProgress?: boolean
}

/** A web page as a part of another view. */
export function EmbeddedWebPage({ url, title, close, hideProgress = true }: Props) {
  const page = useWebPage({ address: url, commands: sheetCommands, close: () => close?.() })
  if (useWatch(page) === 'failed' && !close) return null
  return <WebPageFrame page={page} title={title} hideProgress={hideProgress} />
}
