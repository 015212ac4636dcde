import {
  type MissionListModel,
  type MissionModel,
  MissionStatus,
  type SignUpResourceModel,
} from '#/model/me/daily_reward'
import { partyListProvider } from '#/pages/main/sub_pages/home/party_list'
import { router } from '#/router/app_router'
import { SettingAccountSecurityPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { UserApi } from '#/services/api/user_api'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { LinkHandle } from '#/utils/links/link_handle'
import { DailyState } from './daily_state'
import { VomoSignGiftAlter } from './vomo_sign_gift_alter'

/**
 * Functions that open the place where a mission can be done, by mission id. All other missions can be done in any room.
 */
const places: Readonly<Record<number, () => void>> = {
  6: () => LinkHandle.enterOwnRoom({ isNeedOpenBigWin: true }),
  7: () => LinkHandle.enterOwnRoom({ isNeedOpenTreasure: true }),
  8: () => void router.push(SettingAccountSecurityPageRoute()),
}

/** The missions of the day, in groups. */
export class MissionInfoPro extends DailyState<readonly MissionListModel[]> {
  protected load(): Promise<readonly MissionListModel[]> {
    // The user may have completed a mission on the page from which they return.
    this.onDispose(router.listen((pages, before) => pages.length < before.length && this.invalidate()))
    return UserApi.missionList()
  }

  /**
   * Handles a tap on a mission's button: claims the reward, or opens the place where the mission can be done.
   * `onClaimed` is called before the reward is shown.
   */
  didClick(mission: MissionModel, onClaimed?: () => void): void {
    if (mission.status === MissionStatus.done) void this.keepAliveDuring(this.#collect(mission, onClaimed))
    else if (mission.status === MissionStatus.open) goTo(mission)
  }

  async #collect(mission: MissionModel, onClaimed?: () => void): Promise<void> {
    await act(`claim_mission ${mission.missionId}`, [mission], (mission) => this.claimMission(mission), {
      next(rewards) {
        onClaimed?.()
        VomoSignGiftAlter.show(rewards)
      },
    })
    void myUserInfoProvider().syncMyUserInfo()
  }

  /** Claims the rewards of a mission and returns them, or null if the server has granted none. */
  async claimMission({ missionId, rewardVOs }: MissionModel): Promise<readonly SignUpResourceModel[] | null> {
    const rewards = await this.resultOf(UserApi.claimMission(missionId), (groups) => {
      const mission = groups.flatMap(({ missionInfos }) => missionInfos).find((one) => one.missionId === missionId)
      return mission?.isClaimed ? rewardVOs : false
    })
    if (!rewards) return null
    this.invalidate()
    meWallerDataProvider.existing()?.refresh()
    return rewards
  }
}
export const missionInfoProProvider = MissionInfoPro.provider('missionInfoProProvider')

function goTo({ missionId }: MissionModel): void {
  const go = places[missionId] ?? goToRoom
  go()
}

/** Returns to the current room. Without one, enters the first room of the home list, or else the user's own. */
function goToRoom(): void {
  const rooms = roomManagerProvider()
  if (rooms.currentRoomID) return void rooms.enterRoomAgain()
  const hottest = partyListProvider.existing()?.items[0]
  const roomId = hottest?.roomId ?? myUserInfoProvider().value?.userBaseInfo.roomId
  if (roomId) void rooms.tryEnterRoom(roomId, { fromUid: hottest?.uid ?? 0 })
}
