import { comingPage } from '../coming_page'

export const VomoBrowserPage = comingPage('VomoBrowserPage')
