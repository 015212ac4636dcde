import { comingPage } from '../../../../coming_page'

export const VomoRoomMusicMyPlayerPage = comingPage('VomoRoomMusicMyPlayerPage')
