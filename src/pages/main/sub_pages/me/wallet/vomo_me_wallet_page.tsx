import { comingPage } from '../../../../coming_page'

export const VomoMeWalletPage = comingPage('VomoMeWalletPage')
