import { showLiveConfig, wholeNumber } from '#/pages/debug/live_config'
import { GameBulletInfo } from '#/services/room_manager/gift/gift_bullet'

type Name = keyof typeof GameBulletInfo

/** What each limit is about. For developers, so it isn't translated. */
const titles: Record<Name, string> = {
  smoothFps: 'Frames a second that count as smooth',
  mostCopies: 'Copies that are enough when smooth',
  smoothWaves: 'Waves of each gift from then on',
  slowFps: 'Frames a second that count as slow',
  slowWaves: 'Waves of each gift when slow',
  slowestFps: 'Frames a second below which nearly nothing flies',
  slowestWaves: 'Waves of each gift shortly above that',
  mostWaves: 'Waves in the queue',
}

/** Has developers try how much may fly at which speed. */
export const GiftPlayConfigDialog = {
  show: () =>
    showLiveConfig(
      (Object.entries(titles) as [Name, string][]).map(([name, title]) => ({
        title: [`${title}: `],
        read: () => GameBulletInfo[name],
        write: (text) => {
          GameBulletInfo[name] = wholeNumber(text)
        },
      })),
    ),
}
