import { comingPage } from '../coming_page'

export const VomoSettingPage = comingPage('VomoSettingPage')
