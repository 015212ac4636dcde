import { comingPage } from '../../../../coming_page'

export const DynamicPostListPage = comingPage('DynamicPostListPage')
