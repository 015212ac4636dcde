import { comingPage } from '../../../../coming_page'

export const VomoAristocracyRecordPage = comingPage('VomoAristocracyRecordPage')
