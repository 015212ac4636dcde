import { comingPage } from '../coming_page'

export const VomoDailyRewardPage = comingPage('VomoDailyRewardPage')
