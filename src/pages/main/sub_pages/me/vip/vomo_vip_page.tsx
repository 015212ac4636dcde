import { comingPage } from '../../../../coming_page'

export const VomoVipPage = comingPage('VomoVipPage')
