import { useLayoutEffect, useRef } from 'react'
import { showHtml } from '#/utils/text/safe_html'
import { directionOf } from '#/utils/translate'

interface Props {
  /** HTML from outside the application. All unsafe parts are removed. */
  html: string
  /** Called when the user taps a link. Without it, links look like plain text and do nothing. */
  onLink?: (address: string) => void
  className?: string
}

/** Text that a server has formatted with HTML. */
export function HtmlText({ html, onLink, className = '' }: Props) {
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    showHtml(box.current!, html)
    box.current!.dir = directionOf(box.current!.textContent)
  }, [html])
  useLayoutEffect(() => {
    const { current } = box
    const open = (event: MouseEvent) => {
      const link = (event.target as Element).closest('a')
      if (!link) return
      event.preventDefault()
      onLink?.(link.href)
    }
    current!.addEventListener('click', open)
    return () => current!.removeEventListener('click', open)
  }, [onLink])
  return <div ref={box} className={`wrap-anywhere ${onLink ? '[&_a]:underline' : ''} ${className}`} />
}
