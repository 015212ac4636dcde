import { comingPage } from '../../../../coming_page'

export const VomoMeGiftWallPage = comingPage('VomoMeGiftWallPage')
