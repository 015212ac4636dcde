import { useLayoutEffect, useRef } from 'react'
import { showHtml } from '#/utils/text/safe_html'

interface Props {
  /** From outside: it shows what may be shown. */
  html: string
  /** Takes the taps on links. Without it, they are plain text. */
  onLink?: (address: string) => void
  className?: string
}

/** A text that its writer has set in HTML. */
export function HtmlText({ html, onLink, className = '' }: Props) {
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => showHtml(box.current!, html), [html])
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
  return <div ref={box} dir="auto" className={`wrap-anywhere ${onLink ? '[&_a]:underline' : ''} ${className}`} />
}
