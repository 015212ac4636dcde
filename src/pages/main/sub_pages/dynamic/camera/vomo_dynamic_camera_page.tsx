import { comingPage } from '../../../../coming_page'

export const VomoDynamicCameraPage = comingPage('VomoDynamicCameraPage')
