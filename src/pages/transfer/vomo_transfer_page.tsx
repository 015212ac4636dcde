import { comingPage } from '../coming_page'

export const VomoTransferPage = comingPage('VomoTransferPage')
