import { comingPage } from '../../coming_page'

export const GamePartyDetialPage = comingPage('GamePartyDetialPage')
