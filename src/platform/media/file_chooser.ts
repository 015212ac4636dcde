interface Options {
  /** Kinds of files, like "image/*". */
  accept: string
  multiple?: boolean
  /** Takes a new picture instead. The phone asks whether it may. */
  fromCamera?: boolean
}

export const fileChooser = {
  /** Lets the user choose files; none when they turn away. */
  choose({ accept, multiple = false, fromCamera = false }: Options): Promise<readonly File[]> {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple })
    if (fromCamera) input.capture = 'environment' // an empty one would open the camera too
    return new Promise((resolve) => {
      input.onchange = input.oncancel = () => resolve([...(input.files ?? [])])
      input.click()
    })
  },
}
