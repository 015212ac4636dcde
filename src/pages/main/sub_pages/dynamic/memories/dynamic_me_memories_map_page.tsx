import { comingPage } from '../../../../coming_page'

export const DynamicMeMemoriesMapPage = comingPage('DynamicMeMemoriesMapPage')
