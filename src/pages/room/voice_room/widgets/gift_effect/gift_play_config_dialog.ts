import { type LiveValue, showLiveConfig, wholeNumber } from '#/pages/debug/live_config'
import { GameBulletInfo } from '#/services/room_manager/gift/gift_bullet'

const limit = (name: keyof typeof GameBulletInfo, ...title: LiveValue['title']): LiveValue => ({
  title,
  read: () => GameBulletInfo[name],
  write: (text) => {
    GameBulletInfo[name] = wholeNumber(text)
  },
})

/**
 * Lets developers change the limits for gifts that fly to the seats, at run time. Not translated, since users never see
 * it.
 */
export const GiftPlayConfigDialog = {
  show: () =>
    showLiveConfig([
      '正常case',
      limit('smoothFps', '帧率大于', '才认为是流畅'),
      limit('smoothWaves', '向麦位最多送数量'),
      limit('mostCopies', '阈值'),
      '当卡顿达到状态1时（帧率>=16,<24）',
      limit('slowFps', '', '帧认为卡顿'),
      limit('slowWaves', '向麦位最多送', '数量'),
      '当帧率达到8时（帧率>=8,<16），更卡时）',
      limit('slowestFps', '', '帧认为卡顿'),
      limit('mostWaves', '队列减少到'),
      limit('slowestWaves', '飞向麦位最大', '数量'),
    ]),
}
