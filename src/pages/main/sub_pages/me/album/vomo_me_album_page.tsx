import { comingPage } from '../../../../coming_page'

export const VomoMeAlbumPage = comingPage('VomoMeAlbumPage')
