import { comingPage } from '../../../../coming_page'

export const AboutPage = comingPage('AboutPage')
