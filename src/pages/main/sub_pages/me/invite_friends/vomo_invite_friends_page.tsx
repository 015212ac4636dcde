import { comingPage } from '../../../../coming_page'

export const VomoInviteFriendsPage = comingPage('VomoInviteFriendsPage')
