import { comingPage } from '../../../../coming_page'

export const RevenueRecordsPage = comingPage('RevenueRecordsPage')
