import { comingPage } from '../../../../coming_page'

export const NewVomoDynamicMapPage = comingPage('NewVomoDynamicMapPage')
