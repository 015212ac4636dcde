import { comingPage } from '../../../../coming_page'

export const VomoMeBackPackPage = comingPage('VomoMeBackPackPage')
