import { useEffect, useRef, useState } from 'react'
import { anyJson, or, record, text } from '#/model/record'
import { meWallerDataProvider } from '#/services/payment/me_waller_data'
import { paymentStateProvider } from '#/services/payment/payment_state'
import { useListen, useWatch } from '#/state/use_state_object'
import { VomoRechargeCoinsAlter } from '#/widgets/gift_panel/vomo_recharge_coins_alter'
import { useIsConnected } from '#/widgets/use_has_network'
import { followLink } from './app_links'
import type { CommandContext, Commands } from './commands'
import { type PageMessage, WebPage } from './web_page'

class Command extends record('Command', { type: text, key: or(text, ''), data: or(anyJson, {}) }) {}

interface Options extends Omit<CommandContext, 'reply'> {
  commands: Commands
}

/**
 * Connects a view with its web page: runs the commands that the page sends, reports purchases to it, and loads it again
 * after a time offline. Refreshes the user's balance when the view closes.
 */
export function useWebPage({ commands, ...context }: Options): WebPage {
  const [page] = useState(() => new WebPage(context.address))
  useListen(page.inbox, (news) => {
    if (!news) return
    const { message, reply } = news
    if (message.channel === 'vomoBridge') {
      const { type, key, data } = Command.fromJson(JSON.parse(message.text))
      if (Object.hasOwn(commands, type))
        void commands[type]!(data, { ...context, reply: (value, name = type) => reply(name, key, value) })
    } else if (message.channel === 'link') followLink(message.text)
    else if (gameRequestOf(message) === 'close') context.close()
    else if (gameRequestOf(message) === 'recharge') void VomoRechargeCoinsAlter.show()
  })
  useListen(paymentStateProvider(), (count) => {
    page.tell('paymentCallerSuccess', `${count}`)
    page.call('HttpTool.NativeToJs', 'recharge')
    page.call('rechargeSuccess')
  })
  useRetryOnline(page)
  // The page may have changed the user's balance by its own requests.
  useEffect(() => () => void meWallerDataProvider.existing()?.refresh(), [])
  return page
}

/** Loads a failed page again when the connection is back. */
function useRetryOnline(page: WebPage): void {
  const condition = useWatch(page)
  const isConnected = useIsConnected()
  const wasCutOff = useRef(false)
  useEffect(() => {
    if (!isConnected) wasCutOff.current = true
    else if (condition === 'failed' && wasCutOff.current) {
      wasCutOff.current = false
      page.retry()
    }
  }, [page, condition, isConnected])
}

/** Messages by which partners' games ask to be closed, or to open the coin shop. Each partner has its own channels. */
const gameRequests: Readonly<Record<string, 'close' | 'recharge'>> = {
  closeGame: 'close',
  pay: 'recharge',
  'vomoHost newTppClose': 'close',
  'vomoHost clickRecharge': 'recharge',
  'vomoHost recharge': 'recharge',
  'yomi closeGame': 'close',
  'yomi insufficient': 'recharge',
}

function gameRequestOf({ channel, text }: PageMessage) {
  const name = channel === 'yomi' ? JSON.parse(text).type : channel === 'vomoHost' ? JSON.parse(text).name : ''
  return gameRequests[`${channel} ${name}`.trim()]
}
