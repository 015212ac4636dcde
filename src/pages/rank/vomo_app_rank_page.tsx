import { comingPage } from '../coming_page'

export const VomoAppRankPage = comingPage('VomoAppRankPage')
