import { appBannerProvider } from '#/services/state_manager/app_banner'
import type { Unsubscribe } from '#/state/notifier'
import { friendRoomControllerProvider } from './sub_pages/home/friend_room_controller'
import { partyCountryDataLiProvider } from './sub_pages/home/party_country_data_li'
import { partyListProvider } from './sub_pages/home/party_list'

/**
 * Loads the data of the home page in advance, while the login is still being checked. Keeps it in memory until the
 * returned function is called.
 */
export function prepareHome(): Unsubscribe {
  for (const { invalidate } of [partyListProvider, friendRoomControllerProvider, partyCountryDataLiProvider])
    invalidate()
  const parts = [
    partyListProvider(),
    friendRoomControllerProvider(),
    partyCountryDataLiProvider(),
    appBannerProvider(1),
  ]
  const ends = parts.map((part) => part.listen())
  return () => ends.forEach((end) => end())
}
