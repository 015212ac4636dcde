import { comingPage } from '../../../../coming_page'

export const VomoStorePage = comingPage('VomoStorePage')
