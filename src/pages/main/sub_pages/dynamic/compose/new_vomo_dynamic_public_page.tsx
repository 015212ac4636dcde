import { comingPage } from '../../../../coming_page'

export const NewVomoDynamicPublicPage = comingPage('NewVomoDynamicPublicPage')
