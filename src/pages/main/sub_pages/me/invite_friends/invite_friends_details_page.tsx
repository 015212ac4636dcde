import { comingPage } from '../../../../coming_page'

export const InviteFriendsDetailsPage = comingPage('InviteFriendsDetailsPage')
