import { comingPage } from '../../../../coming_page'

export const DynamicMeListPage = comingPage('DynamicMeListPage')
