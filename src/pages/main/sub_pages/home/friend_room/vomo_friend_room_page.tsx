import { comingPage } from '../../../../coming_page'

export const VomoFriendRoomPage = comingPage('VomoFriendRoomPage')
