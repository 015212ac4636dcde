import type { MissionModel } from '#/model/me/daily_reward'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { DailyRewardPageRoute } from '#/router/routes'
import { StateObject } from '#/state/state_object'
import { isRewardPage } from './is_reward_page'
import { MissionAnimation } from './mission_animation'
import { missionInfoProProvider } from './mission_info_pro'

/**
 * Shows a notice for each completed mission that is passed to `add`, one after the other. So far, only tests call
 * `add`.
 */
export class MissionBarrageList extends StateObject<readonly MissionModel[]> {
  #isPlaying = false

  build(): readonly MissionModel[] {
    return []
  }

  add(mission: MissionModel): void {
    this.state = [...this.state, mission]
    if (!this.#isPlaying) void this.keepAliveDuring(this.#play())
  }

  removeAll(): void {
    this.state = []
  }

  async #play(): Promise<void> {
    this.#isPlaying = true
    for (let mission = this.state[0]; mission; mission = this.state[0]) {
      this.state = this.state.slice(1)
      const isWanted = await overlay.show<boolean>((close) => <MissionAnimation mission={mission} close={close} />, {
        alignment: 'top',
        animation: 'none',
        touchThrough: true,
        clickMaskDismiss: false,
        backDismiss: false,
        anyPage: true,
      })
      if (isWanted) this.#goToRewards()
    }
    this.#isPlaying = false
  }

  /** Opens or reloads the page with all missions. Drops the remaining notices, since that page shows their missions. */
  #goToRewards() {
    this.removeAll()
    if (isRewardPage()) void missionInfoProProvider().refresh()
    else void router.push(DailyRewardPageRoute())
  }
}
export const missionBarrageListProvider = MissionBarrageList.provider('missionBarrageListProvider')
