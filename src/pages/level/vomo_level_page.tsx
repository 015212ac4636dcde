import { comingPage } from '../coming_page'

export const VomoLevelPage = comingPage('VomoLevelPage')
