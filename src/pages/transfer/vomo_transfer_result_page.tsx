import { comingPage } from '../coming_page'

export const VomoTransferResultPage = comingPage('VomoTransferResultPage')
