import type { BaseUserInfo } from '#/model/me/base_user_info'
import type { MeModel } from '#/model/me/me_model'
import { account, type NewProfile, type Profile } from '#/services/api/user/account'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { makeTaskQueue } from '#/utils/async_tasks'
import { Logger } from '#/utils/logger/logger'
import { SpUtil } from '#/utils/sp_util'
import { authenticationTokenProvider, authenticationUIDProvider, isMe } from './authentication_state'

/** Profile of the signed-in user. After a sign-out, the old value stays until the next sign-in. */
export class MyUserInfo extends AsyncStateObject<MeModel> {
  #latest: Promise<MeModel> | undefined
  readonly #save = makeTaskQueue()

  build(): Promise<MeModel> {
    const uid = authenticationUIDProvider()
    if (!uid.value || !authenticationTokenProvider().value)
      Logger.user('auto_login_failed', `MyUserInfo.build missing uid or token: uid=${uid.value}`)
    return this.#load()
  }

  /**
   * Loads the profile of the signed-in user again after a change. Never rejects: if loading fails, the old value stays.
   */
  async syncMyUserInfo(): Promise<void> {
    try {
      this.value = await this.#load()
    } catch (error) {
      Logger.network('api_request_failed', 'syncMyUserInfo error', error)
    }
  }

  async completeUser(profile: NewProfile): Promise<BaseUserInfo | null> {
    const user = await account.postCompleteUser(profile)
    if (user) await this.syncMyUserInfo()
    return user
  }

  /** Changes the given fields of the profile. Returns whether that was done. Calls run one after the other. */
  modifyUser(changes: Partial<Profile>): Promise<boolean> {
    return this.#save(() => this.#modify(changes))
  }

  async #modify(changes: Partial<Profile>): Promise<boolean> {
    const { userBaseInfo } = await this.future
    const { nick, gender, avatar, userDesc: signature } = userBaseInfo
    const saved = await account.modifyUser({
      ...{ nick, gender, avatar, signature, birth: userBaseInfo.birthday },
      ...changes,
    })
    if (!saved) return false
    const { userDesc, birth } = saved
    const profile = { nick: saved.nick, gender: saved.gender, avatar: saved.avatar, userDesc, birth }
    this.patch((me) => me.copyWith({ userBaseInfo: me.userBaseInfo.copyWith(profile) }))
    await this.syncMyUserInfo()
    return true
  }

  /** Loads the profile. Returns the result of a newer request if there is one, so that an old response can't win. */
  async #load(): Promise<MeModel> {
    const request = (this.#latest = account.getMyUserInfo())
    const user = await request
    if (request !== this.#latest) return this.#latest
    if (isMe(user.userBaseInfo.uid)) void SpUtil.setString('last_login_user_object', JSON.stringify(user))
    return user
  }
}
export const myUserInfoProvider = MyUserInfo.provider('myUserInfoProvider', { keepAlive: true })

/**
 * VIP level and noble grade of the signed-in user, which bring bonuses. State that contains such bonuses watches this, to
 * be loaded again when the user gets another rank.
 */
export class MyRank extends StateObject<string> {
  build(): string {
    const level = this.watch(myUserInfoProvider()).value?.userBaseInfo.userLevel
    return `${level?.vipLevel} ${level?.aristocracyLevel}`
  }
}
export const myRankProvider = MyRank.provider('myRankProvider')
