import { comingPage } from '../../../../coming_page'

export const VomoMeFollowPage = comingPage('VomoMeFollowPage')
