import { comingPage } from '../../../coming_page'

export const VomoOldHomeCalendarPage = comingPage('VomoOldHomeCalendarPage')
