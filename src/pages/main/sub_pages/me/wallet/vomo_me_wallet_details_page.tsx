import { comingPage } from '../../../../coming_page'

export const VomoMeWalletDetailsPage = comingPage('VomoMeWalletDetailsPage')
