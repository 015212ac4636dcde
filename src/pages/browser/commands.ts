import { anyJson, bool, int, opt, or, record, text } from '#/model/record'
import { device } from '#/platform/device'
import { paymentProvider } from '#/services/payment/payment'
import { retryUntilAnswered } from '#/services/payment/retry_until_answered'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { deviceDataProvider } from '#/services/state_manager/device_data'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { GameBrowserPage } from '#/utils/links/game_browser_page'
import { LinkHandle } from '#/utils/links/link_handle'
import { pickPicture, uploadPicture } from '#/widgets/pictures/picture_picker'
import { openOutside, shareToApp } from './app_links'
import { requestForPage } from './request_for_page'

/** The web page that has sent a command, and what the command can do with it. */
export interface CommandContext {
  readonly address: string
  close(): void
  /**
   * Hides or shows the title bar. Also changes the title, unless it is null. Undefined if the view has no title bar.
   */
  changeBar?(hide: boolean, title: string | null): void
  /** Sends a response to the page. `name` is the name of the response, by default that of the command. */
  reply(value: unknown, name?: string): void
}
export type Commands = Readonly<Record<string, (data: unknown, context: CommandContext) => unknown>>

class BarChange extends record('BarChange', { hide: bool, title: opt(text) }) {}
class Order extends record('Order', {
  skuID: text,
  coinAmount: int,
  countryRechargeChannelConfigId: or(text, ''),
}) {}
class Wanted extends record('Wanted', { type: or(anyJson, null) }) {}

/** Basic commands. Support chats may use only these. `PAGES.md` documents all commands for the authors of pages. */
export const commonCommands = {
  close: (_, { close }) => close(),
  jumpNativePage: (link) => LinkHandle.openUrl(text.read(link)),
  getAppInfo: async (_, { reply }) =>
    reply({
      statusBarHeight: Number.parseFloat(document.documentElement.style.getPropertyValue('--safe-area-inset-top')) || 0,
      isNotCommon: deviceDataProvider().state?.isVersionAuditing ?? false,
      version: (await device.packageInfo()).version,
    }),
  apiCaller: async (data, { address, reply }) => {
    const { name, value } = await requestForPage(data, address)
    reply(value, name)
  },
} satisfies Commands

/** Commands for our own web pages. Games and support chats can use fewer of them. */
export const pageCommands: Commands = {
  ...commonCommands,
  openSystemBrowser: (link) => openOutside(text.read(link), 'Unable to open URL'),
  jumpGamePage: (link) => GameBrowserPage.isExist() || GameBrowserPage.show(text.read(link)),
  share: (data) => shareToApp(data),
  changeAppBar(data, { changeBar }) {
    const { hide, title } = BarChange.fromJson(data)
    changeBar?.(hide, title)
  },
  getUserInfo: async (_, { reply }) =>
    reply({ userInfo: await myUserInfoProvider().future, currentRoomID: roomManagerProvider().currentRoomID }),
  paymentCaller(data) {
    const { skuID, countryRechargeChannelConfigId } = Order.fromJson(data)
    return paymentProvider().buyConsumable(skuID, countryRechargeChannelConfigId)
  },
  async paymentList(data, { reply }) {
    const { type } = Wanted.fromJson(data)
    const payment = paymentProvider()
    const list = await retryUntilAnswered(() => (type === 'agent' ? payment.getAgentList() : payment.refreshList()))
    reply({ list, type })
  },
  async selectPicture(_, { reply }) {
    const picture = await pickPicture()
    const stored = picture && (await uploadPicture(picture, 'me_album_upload'))
    if (stored) reply(stored.url)
  },
}

/** Commands for web pages in a sheet. They can also close it with `closeSmartDialog`. */
export const sheetCommands: Commands = { ...pageCommands, closeSmartDialog: commonCommands.close }
