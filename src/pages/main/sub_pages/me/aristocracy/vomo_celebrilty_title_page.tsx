import { comingPage } from '../../../../coming_page'

export const VomoCelebriltyTitlePage = comingPage('VomoCelebriltyTitlePage')
