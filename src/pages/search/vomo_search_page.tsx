import { comingPage } from '../coming_page'

export const VomoSearchPage = comingPage('VomoSearchPage')
