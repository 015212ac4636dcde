import { comingPage } from '../coming_page'

export const VomoLanguagePage = comingPage('VomoLanguagePage')
