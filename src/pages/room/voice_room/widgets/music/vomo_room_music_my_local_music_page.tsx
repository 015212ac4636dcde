import { comingPage } from '../../../../coming_page'

export const VomoRoomMusicMyLocalMusicPage = comingPage('VomoRoomMusicMyLocalMusicPage')
