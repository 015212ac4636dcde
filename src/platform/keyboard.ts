import type { Unsubscribe } from '#/state/notifier'
import { isNative } from './native'

export interface Keyboard {
  /** Calls back when the soft keyboard opens or closes. */
  listen(listener: (isVisible: boolean) => void): Unsubscribe
}

/** If the visible height of the page shrinks by more than this number of pixels, a soft keyboard is open. */
const SMALLEST = 120

const browserKeyboard: Keyboard = {
  listen(listener) {
    const onResize = () => listener(innerHeight - window.visualViewport!.height > SMALLEST)
    window.visualViewport?.addEventListener('resize', onResize)
    return () => window.visualViewport?.removeEventListener('resize', onResize)
  },
}

const capacitorKeyboard: Keyboard = {
  listen(listener) {
    const handles = import('@capacitor/keyboard').then(({ Keyboard }) =>
      Promise.all([
        Keyboard.addListener('keyboardDidShow', () => listener(true)),
        Keyboard.addListener('keyboardDidHide', () => listener(false)),
      ]),
    )
    return () => void handles.then((all) => all.forEach(({ remove }) => void remove()))
  },
}

export const keyboard = isNative ? capacitorKeyboard : browserKeyboard
