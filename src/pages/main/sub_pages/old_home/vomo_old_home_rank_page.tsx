import { comingPage } from '../../../coming_page'

export const VomoOldHomeRankPage = comingPage('VomoOldHomeRankPage')
