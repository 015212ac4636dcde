import { comingPage } from '../../../../coming_page'

export const VomoDynamicDetailPage = comingPage('VomoDynamicDetailPage')
