import { comingPage } from '../coming_page'

export const VomoFAQPage = comingPage('VomoFAQPage')
