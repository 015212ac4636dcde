import { comingPage } from '../coming_page'

export const VomoDebugPage = comingPage('VomoDebugPage')
