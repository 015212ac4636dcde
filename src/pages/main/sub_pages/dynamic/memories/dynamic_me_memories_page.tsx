import { comingPage } from '../../../../coming_page'

export const DynamicMeMemoriesPage = comingPage('DynamicMeMemoriesPage')
