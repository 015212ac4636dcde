import { comingPage } from '../../../../coming_page'

export const VomoVipDetailsPage = comingPage('VomoVipDetailsPage')
