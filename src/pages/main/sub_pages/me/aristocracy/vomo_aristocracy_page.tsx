import { comingPage } from '../../../../coming_page'

export const VomoAristocracyPage = comingPage('VomoAristocracyPage')
