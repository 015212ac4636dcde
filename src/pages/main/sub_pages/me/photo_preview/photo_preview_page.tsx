import { comingPage } from '../../../../coming_page'

export const PhotoPreviewPage = comingPage('PhotoPreviewPage')
