import { comingPage } from '../../coming_page'

export const GamePartyMyPage = comingPage('GamePartyMyPage')
