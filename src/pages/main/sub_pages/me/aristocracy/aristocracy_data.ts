import { DigitalCurrency } from '#/model/common/digital_currency'
import { type AristocracyModel, AristocracyType, type ProductModel } from '#/model/me/aristocracy'
import { CommonApi } from '#/services/api/common_api'
import { UserApi } from '#/services/api/user_api'
import { pay } from '#/services/payment/pay'
import { FreshState } from '#/services/state_manager/fresh_state'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { showBottomToast } from '#/widgets/vomo_toast'

const { baron, count, marquis, duke, king, emperor } = AristocracyType
/** Returns the type of a noble grade by its id, from 1 (baron) to 6 (emperor). */
export const typeOf = (id: number): AristocracyType => [baron, count, marquis, duke, king, emperor][id - 1] ?? baron

/** Returns the price that the user pays, in coins. It includes the discount, if there is one. */
export const priceOf = ({ price, discountPrice }: ProductModel) => Math.min(price, discountPrice)

export const isOnSale = ({ grades, status }: AristocracyModel) => grades.length > 0 && status !== 1

const heldUntil = async (id: number) => {
  const grade = (await CommonApi.getAristocracy()).find((grade) => grade.id === id)
  return `${grade?.userInfo?.remainTime}`
}
const gradeOf = async (uid: number) => `${(await UserApi.getUser(uid)).userBaseInfo.userLevel?.aristocracyLevel}`

/** Grades of the nobility, from baron to emperor. Users buy a grade for some days, and get its privileges. */
export class AristocracyData extends FreshState<readonly AristocracyModel[]> {
  protected async load(): Promise<readonly AristocracyModel[]> {
    const grades = await CommonApi.getAristocracy()
    return grades.map((grade) =>
      grade.copyWith({
        type: typeOf(grade.id),
        activeCount: grade.privileges.filter(({ status }) => status === 0).length,
      }),
    )
  }

  /** Index of the highest grade that the signed-in user holds. It is also 0 if they hold none. */
  get ownedIndex(): number {
    return Math.max(0, this.value?.findLastIndex(({ userInfo }) => userInfo) ?? 0)
  }

  /**
   * Buys a noble grade for the signed-in user, or for `targetUid` as a present. Returns false if it wasn't bought, for
   * example because its price has changed.
   */
  async buy(
    grade: AristocracyModel,
    product: ProductModel,
    targetUid: number | null = null,
    next = () => {},
  ): Promise<boolean> {
    const isDone = await this.keepAliveDuring(
      pay({
        order: ['nobility', grade.id, product.id, targetUid],
        send: () => CommonApi.aristocracyBuy(grade.id, product.id, targetUid),
        currency: DigitalCurrency.coins,
        amount: priceOf(product),
        loadPrice: () => this.#priceNow(grade, product),
        effect: () => (targetUid === null ? heldUntil(grade.id) : gradeOf(targetUid)),
        done: tr('Successful'),
        next() {
          showBottomToast(tr('Successful'))
          next()
        },
      }),
    )
    if (isDone && targetUid === null) {
      this.invalidate()
      void myUserInfoProvider().syncMyUserInfo()
    }
    return isDone
  }

  /** Returns the latest version of a product, whose price may have changed. Undefined if it is no longer sold. */
  offered(grade: AristocracyModel, product: ProductModel): ProductModel | undefined {
    return this.value?.find(({ id }) => id === grade.id)?.grades.find(({ id }) => id === product.id)
  }

  /**
   * Loads the current price of a product. Returns undefined if it is no longer sold. Also updates the list of grades,
   * so that the user sees a changed price.
   */
  async #priceNow(grade: AristocracyModel, product: ProductModel): Promise<number | undefined> {
    this.value = await this.load()
    const offered = this.offered(grade, product)
    return offered && priceOf(offered)
  }
}
export const aristocracyDataProvider = AristocracyData.provider('aristocracyDataProvider')
