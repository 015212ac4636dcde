import { comingPage } from '../../../../coming_page'

export const VomoMeVisitorsPage = comingPage('VomoMeVisitorsPage')
