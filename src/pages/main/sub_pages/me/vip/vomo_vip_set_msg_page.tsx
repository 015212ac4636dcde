import { comingPage } from '../../../../coming_page'

export const VomoVipSetMsgPage = comingPage('VomoVipSetMsgPage')
