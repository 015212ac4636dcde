import { comingPage } from '../../../../coming_page'

export const VomoAddressSearchPage = comingPage('VomoAddressSearchPage')
