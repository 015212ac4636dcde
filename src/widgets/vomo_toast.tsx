import { overlay } from '#/overlay/overlay'

/**
 * Shows a toast in the middle of the screen, where users read the outcome of most actions. Does nothing if the message
 * is empty.
 */
export function showCenterToast(message: string, { displayTime = 2000 } = {}): void {
  if (message) overlay.toast(message, { alignment: 'center', displayTime })
}

export function showToast(message: string, { alignment }: { alignment?: 'top' | 'center' | 'bottom' } = {}): void {
  const content = alignment === 'bottom' ? <Bubble message={message} /> : message
  overlay.toast(content, { alignment, message })
}

export function showBottomToast(message: string): void {
  overlay.toast(message)
}

const Bubble = ({ message }: { message: string }) => (
  <p className="max-w-[80cqw] rounded-[12px] bg-toast px-[16px] py-[12px] text-center text-[12px] text-white shadow-lg">
    {message}
  </p>
)
