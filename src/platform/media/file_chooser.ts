interface Options {
  /** Accepted types, like "image/*". */
  accept: string
  multiple?: boolean
  /** Takes a new picture with the camera instead. */
  fromCamera?: boolean
}

export const fileChooser = {
  /** Returns the files that the user chooses, or none if they cancel. */
  choose({ accept, multiple = false, fromCamera = false }: Options): Promise<readonly File[]> {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple })
    if (fromCamera) input.capture = 'environment' // even an empty value would open the camera
    return new Promise((resolve) => {
      input.onchange = input.oncancel = () => resolve([...(input.files ?? [])])
      input.click()
    })
  },
}
