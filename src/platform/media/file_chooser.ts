interface Options {
  /** Accepted types of files, like "image/*". */
  accept: string
  multiple?: boolean
  /** Opens the camera instead of the list of files. Only phones support this. */
  fromCamera?: boolean
}

export const fileChooser = {
  /** Opens the browser's file dialog. Returns the files that the user chooses, or an empty list if they cancel. */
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
