import { comingPage } from '../../../../coming_page'

export const VomoBadgePage = comingPage('VomoBadgePage')
