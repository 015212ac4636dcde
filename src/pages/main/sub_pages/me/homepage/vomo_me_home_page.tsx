import { comingPage } from '../../../../coming_page'

export const VomoMeHomePage = comingPage('VomoMeHomePage')
