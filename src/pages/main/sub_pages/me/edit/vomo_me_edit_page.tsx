import { comingPage } from '../../../../coming_page'

export const VomoMeEditPage = comingPage('VomoMeEditPage')
