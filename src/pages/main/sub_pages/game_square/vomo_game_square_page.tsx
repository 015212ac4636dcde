import { comingPage } from '../../../coming_page'

export const VomoGameSquarePage = comingPage('VomoGameSquarePage')
