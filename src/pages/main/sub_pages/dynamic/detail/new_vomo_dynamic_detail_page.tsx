import { comingPage } from '../../../../coming_page'

export const NewVomoDynamicDetailPage = comingPage('NewVomoDynamicDetailPage')
