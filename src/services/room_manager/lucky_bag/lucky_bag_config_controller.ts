import { Configuration, Content, LuckyBagConfig } from '#/model/room/lucky'
import { RoomApi } from '#/services/api/room_api'
import { AsyncRoomState } from '#/services/room_manager/room_state'

const content = (choices: Readonly<Record<number, readonly number[]>>) =>
  new Content({
    configuration: Object.entries(choices).map(
      ([gold, numberOfRecipients]) => new Configuration({ goldQuantiry: Number(gold), numberOfRecipients }),
    ),
    countdown: [60, 180, 300, 600],
  })

/**
 * Choices for sending a lucky bag if the server has none or can't be reached: amounts of coins, each with the possible
 * numbers of receivers.
 */
const defaultLuckyBagConfig = new LuckyBagConfig({
  visible: false,
  rulesUrlEn: null,
  rulesUrlAr: null,
  room: content({ 1000: [5, 10, 20, 30], 3000: [5, 10, 20, 30], 5000: [10, 20, 30, 50], 10000: [10, 30, 50, 100] }),
  world: content({
    29999: [30, 50, 70, 100],
    79999: [50, 70, 100, 150],
    199999: [100, 150, 200, 250],
    999999: [100, 200, 300, 400],
  }),
})

/**
 * The choices for sending a lucky bag in a room. If `visible` is true, users without a role in the room can send one,
 * too.
 */
export class LuckyBagConfigController extends AsyncRoomState<LuckyBagConfig> {
  build(): Promise<LuckyBagConfig> {
    const answer = RoomApi.luckyBagConfig(this.roomId)
    return this.withPlaceholder(
      defaultLuckyBagConfig,
      answer.then((config) => config ?? defaultLuckyBagConfig),
    )
  }

  refresh(): void {
    this.invalidate()
  }
}
export const luckyBagConfigControllerProvider = LuckyBagConfigController.provider('luckyBagConfigControllerProvider')
