import type { Unsubscribe } from '#/state/notifier'
import { isNative } from './native'

export interface Keyboard {
  /** Calls back when the soft keyboard opens or closes. */
  listen(hear: (isVisible: boolean) => void): Unsubscribe
}

/** The smallest height of a soft keyboard, in pixels. */
const SMALLEST = 120

const browserKeyboard: Keyboard = {
  listen(hear) {
    const onResize = () => hear(innerHeight - window.visualViewport!.height > SMALLEST)
    window.visualViewport?.addEventListener('resize', onResize)
    return () => window.visualViewport?.removeEventListener('resize', onResize)
  },
}

const capacitorKeyboard: Keyboard = {
  listen(hear) {
    const handles = import('@capacitor/keyboard').then(({ Keyboard }) =>
      Promise.all([
        Keyboard.addListener('keyboardDidShow', () => hear(true)),
        Keyboard.addListener('keyboardDidHide', () => hear(false)),
      ]),
    )
    return () => void handles.then((all) => all.forEach(({ remove }) => void remove()))
  },
}

export const keyboard = isNative ? capacitorKeyboard : browserKeyboard
