import { comingPage } from '../coming_page'

export const VomoReportPage = comingPage('VomoReportPage')
