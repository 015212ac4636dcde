import { comingPage } from '../coming_page'

export const VomoSettingAccountSecurityPage = comingPage('VomoSettingAccountSecurityPage')
