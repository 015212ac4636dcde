import { comingPage } from '../../../../coming_page'

export const VomoDynamicMatchPage = comingPage('VomoDynamicMatchPage')
