import { comingPage } from '../../coming_page'

export const GamePartyCreatPage = comingPage('GamePartyCreatPage')
