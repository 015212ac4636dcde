import type { Close } from '#/overlay/overlay'
import { agoraConfig, type Retried } from '#/services/room_manager/rtc/agora_config'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { type LiveValue, showLiveConfig, wholeNumber } from './live_config'

/** Lets developers make voice operations fail, and set the number and interval of their retries. */
export const AgoraConfigDialog = {
  show: () =>
    showLiveConfig([
      ...operation('stopPublish', [
        '设置声网下麦失败(设置成1重现幽灵埋，设置成0禁止幽灵埋)：',
        '下麦失败时，重试下麦次数：',
        '下麦重试间隔时间（单位：毫秒）：',
      ]),
      ...operation(
        'joinRoom',
        [
          '设置进房失败(设置成1进房失败，设置成0进房成功)：',
          '进房失败时，重试进房次数：',
          '进房重试间隔时间（单位：毫秒）：',
        ],
        applyJoinSwitch,
      ),
      ...operation('leaveRoom', [
        '设置退房失败(设置成1进房失败，0进房成功)：',
        '退房失败时，重试退房次数：',
        '退房重试间隔时间（单位：毫秒）：',
      ]),
    ]),
}

type Titles = [fail: string, attempts: string, interval: string]
type OnSwitch = (fails: boolean, close: Close<void>) => void

function operation(name: Retried, [fail, attempts, interval]: Titles, onSwitch?: OnSwitch): LiveValue[] {
  const number = (key: `${Retried}${'MaxAttempts' | 'RetryIntervalMs'}`, before: string, after: string): LiveValue => ({
    title: [before, after],
    read: () => agoraConfig[key],
    write: (text) => {
      agoraConfig[key] = wholeNumber(text)
    },
  })
  return [
    {
      title: [fail],
      read: () => agoraConfig[`${name}Fail`],
      write: (text, close) => {
        if (!/^\s*[01]\s*$/.test(text)) return
        agoraConfig[`${name}Fail`] = text.trim() === '1'
        onSwitch?.(agoraConfig[`${name}Fail`], close)
      },
    },
    number(`${name}MaxAttempts`, attempts, '个'),
    number(`${name}RetryIntervalMs`, interval, '毫秒'),
  ]
}

/** Applies the switch for joining at once: leaves the voice channel if joining should fail, otherwise joins again. */
const applyJoinSwitch: OnSwitch = (fails, close) => {
  const voice = agoraRtcManagerProvider()
  void (fails ? voice.leaveChannel() : voice.joinChannel())
  close()
}
