import { type ComponentType, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'
import { useDeferredWatch } from '#/state/use_state_object'
import { ClosableContext } from './back_guard'
import { Boundary } from './boundary'
import { blockKeys, keepAboveKeyboard, keepFocusInDialogs, onTapOutside, placeAtTarget } from './dom'
import { type Alignment, type Dialog, isHidden, type Overlay, type Toast } from './overlay'
import { raiseTapShield, shieldClosedDialog, TapShields, Untouchable } from './tap_shield'
import { type Leaving, useExitAnimation } from './use_exit_animation'
import { useFocus } from './use_focus'
import { useHiddenUntilLoaded } from './use_hidden_until_loaded'

interface HostProps {
  overlay: Overlay
  /** Component for the loading view. */
  loading: ComponentType<Pick<NonNullable<Overlay['state']['loading']>, 'message' | 'cancel' | 'isAction'>>
  /** The pages, and everything else that is below the dialogs. */
  children: ReactNode
}

export function OverlayHost({ overlay, loading: Loading, children }: HostProps) {
  const { dialogs, toasts, loading, page } = useDeferredWatch(overlay)
  const isLoading = loading !== null
  const shown = useExitAnimation(dialogs, 250)
  const top = shown.findLast((dialog) => !dialog.leaving && !dialog.touchThrough && !isHidden(dialog, page))
  useEffect(keepFocusInDialogs, [])
  useEffect(keepAboveKeyboard, [])
  useLayoutEffect(() => (loading ? blockKeys() : undefined), [loading])
  useLayoutEffect(() => (isLoading ? raiseTapShield : undefined), [isLoading])
  return (
    <>
      <div className="isolate size-full focus-within:pb-(--keyboard)" aria-hidden={top !== undefined}>
        {children}
      </div>
      {shown.map((dialog) => (
        <Frame
          key={dialog.key}
          overlay={overlay}
          dialog={dialog}
          isTop={dialog === top}
          isHidden={isHidden(dialog, page)}
        />
      ))}
      <TapShields />
      {loading && (
        <div
          role="status"
          className="absolute inset-0 flex items-center justify-center bg-black/46 transition-opacity delay-400 duration-200 starting:opacity-0"
        >
          <Loading {...loading} />
        </div>
      )}
      <Toasts toasts={toasts} alignment="top" className="justify-start" />
      <Toasts toasts={toasts} alignment="center" className="justify-center" />
      <Toasts toasts={toasts} alignment="bottom" className="justify-end" />
    </>
  )
}

function Toasts({
  toasts,
  alignment,
  className,
}: {
  toasts: readonly Toast[]
  alignment: Toast['alignment']
  className: string
}) {
  return (
    <div
      role="status"
      className={`pointer-events-none absolute inset-0 bottom-[var(--keyboard,0px)] flex flex-col items-center gap-8 px-24 py-76 ${className}`}
    >
      {toasts.map(
        (toast) =>
          toast.alignment === alignment && (
            <div key={toast.key} className="transition-opacity duration-200 starting:opacity-0">
              {typeof toast.content === 'string' ? (
                <p className="rounded-w-12 bg-toast px-16 py-12 text-center wrap-anywhere text-white shadow-lg sp-13">
                  {toast.content}
                </p>
              ) : (
                toast.content
              )}
            </div>
          ),
      )}
    </div>
  )
}

interface FrameProps {
  overlay: Overlay
  dialog: Leaving<Dialog>
  isTop: boolean
  isHidden: boolean
}

function Frame({ overlay, dialog, isTop, isHidden }: FrameProps) {
  const { id, target, touchThrough, leaving, alignment = 'center' } = dialog
  const [layout, usual] = places[alignment]
  const motion = dialog.animation ?? (target ? 'fade' : usual)
  const box = useRef<HTMLDivElement>(null)
  const tapMask = () => overlay.dismissByUser(dialog, 'clickMaskDismiss')

  useLayoutEffect(() => {
    if (target) placeAtTarget(target, box.current!, alignment.startsWith('top'))
  }, [target, alignment])
  useLayoutEffect(() => {
    const heading = dialog.label ? null : box.current!.querySelector('h1, h2')
    if (heading) heading.id ||= `heading-${id}`
    box.current!.ariaLabel = dialog.label || heading?.textContent || null
    box.current!.setAttribute('aria-labelledby', heading?.id ?? '') // follows changes of the heading
  }, [id, dialog.label])
  useFocus(box, { id, leaving, isNotice: touchThrough })
  const isLoading = useHiddenUntilLoaded(box, { id, isNotice: touchThrough })
  useLayoutEffect(() => {
    if (touchThrough || isLoading) return
    if (leaving) shieldClosedDialog()
    else raiseTapShield()
  }, [id, leaving, touchThrough, isLoading])
  useEffect(() => (touchThrough && !leaving ? onTapOutside(box.current!, tapMask) : undefined))

  return (
    <div
      aria-hidden={!isTop && !touchThrough}
      className={`pointer-events-none absolute inset-0 isolate overflow-clip duration-230 ${isHidden ? 'opacity-0 [content-visibility:hidden] transition-[opacity,content-visibility] transition-discrete' : 'transition-opacity'}`}
    >
      {!touchThrough && (
        <div
          aria-hidden
          data-leaving={leaving}
          className={`pointer-events-auto absolute inset-0 ${motions[motion === 'none' ? 'none' : 'fade']}`}
          style={{ background: dialog.maskColor ?? (target ? undefined : 'rgb(0 0 0 / 46%)') }}
          onClick={tapMask}
        />
      )}
      <div
        ref={box}
        {...(touchThrough ? { role: 'status' } : { role: 'dialog', 'aria-modal': isTop })}
        tabIndex={-1}
        inert={leaving}
        data-leaving={leaving}
        className={`absolute inset-0 flex outline-none focus-within:pb-(--keyboard) [:where(&>*)]:pointer-events-auto ${target ? '*:shrink-0' : ''} ${layout} ${motions[motion]}`}
      >
        <Boundary key={id} onError={() => dialog.end()}>
          <ClosableContext value={dialog}>{dialog.content}</ClosableContext>
        </Boundary>
      </div>
      {isLoading && <Untouchable className="pointer-events-auto absolute inset-0" />}
    </div>
  )
}

const motions = {
  none: 'data-leaving:invisible',
  fade: 'transition-opacity duration-200 starting:opacity-0 data-leaving:opacity-0',
  grow: 'transition duration-200 starting:scale-90 starting:opacity-0 data-leaving:scale-90 data-leaving:opacity-0',
  rise: 'transition-[translate] duration-250 ease-[cubic-bezier(0.2,0.9,0.3,1)] starting:translate-y-full data-leaving:translate-y-full',
  drop: 'transition-[translate] duration-250 ease-[cubic-bezier(0.2,0.9,0.3,1)] starting:-translate-y-full data-leaving:-translate-y-full',
}

const places: Record<Alignment, [layout: string, motion: keyof typeof motions]> = {
  center: ['items-center justify-center', 'grow'],
  top: ['items-start justify-center', 'drop'],
  'top-start': ['items-start justify-start', 'drop'],
  'top-end': ['items-start justify-end', 'drop'],
  bottom: ['items-end justify-center', 'rise'],
  'bottom-start': ['items-end justify-start', 'rise'],
  'bottom-end': ['items-end justify-end', 'rise'],
}
