import { comingPage } from '../../../../coming_page'

export const VomoDynamicMePage = comingPage('VomoDynamicMePage')
