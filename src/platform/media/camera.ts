import { isNative } from '#/platform/native'
import { fileChooser } from './file_chooser'

export interface Camera {
  /** Returns "denied" if the phone won't ask the user any more, and "prompt" if `askPermission` can still ask them. */
  permission(): Promise<'granted' | 'denied' | 'prompt'>
  askPermission(): Promise<boolean>
  /** Opens the phone's settings, where the user can grant the permission. */
  openSettings(): Promise<void>
  /** Opens the phone's camera application. Returns the picture, or undefined if the user cancels. */
  takePicture(): Promise<File | undefined>
}

/** Reports the permission as granted, since browsers ask for it themselves. */
const browserCamera: Camera = {
  permission: async () => 'granted',
  askPermission: async () => true,
  async openSettings() {},
  takePicture: async () => (await fileChooser.choose({ accept: 'image/*', fromCamera: true }))[0],
}

const plugin = () => import('@capacitor/camera')
const capacitorCamera: Camera = {
  async permission() {
    const { camera } = await (await plugin()).Camera.checkPermissions()
    return camera === 'granted' || camera === 'denied' ? camera : 'prompt'
  },
  async askPermission() {
    return (await (await plugin()).Camera.requestPermissions({ permissions: ['camera'] })).camera === 'granted'
  },
  async openSettings() {
    const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
    await NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails })
  },
  async takePicture() {
    const { Camera, CameraResultType, CameraSource } = await plugin()
    const photo = await Camera.getPhoto({
      source: CameraSource.Camera,
      resultType: CameraResultType.Uri,
      quality: 95,
    }).catch((error: Error) => {
      if (!error.message.includes('cancelled')) throw error
    })
    if (!photo) return
    const picture = await (await fetch(photo.webPath!)).blob()
    return new File([picture], `photo.${photo.format}`, { type: `image/${photo.format}` })
  },
}

export const camera = isNative ? capacitorCamera : browserCamera
