import { comingPage } from '../coming_page'

export const VomoSetAboutUsPage = comingPage('VomoSetAboutUsPage')
