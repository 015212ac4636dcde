import { comingPage } from '../../../coming_page'

export const VomoOldHomeOfficialPage = comingPage('VomoOldHomeOfficialPage')
