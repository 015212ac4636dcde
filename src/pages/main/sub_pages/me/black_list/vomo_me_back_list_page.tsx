import { comingPage } from '../../../../coming_page'

export const VomoMeBackListPage = comingPage('VomoMeBackListPage')
