import { formatCoin } from '#/extension/ex_int'
import { partyListProvider } from '#/pages/main/sub_pages/home/party_list'
import { router } from '#/router/app_router'
import { VomoGameSquarePageRoute } from '#/router/routes'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Carousel } from '#/widgets/carousel/carousel'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { peopleNumberControllerProvider } from './people_number_controller'
import { vomoGameSquareControllerProvider } from './vomo_game_square_controller'

/**
 * Card between the rooms of the home page. A tap opens the game square, which also shows the first 8 of these rooms.
 */
export const GameSquareCard = () => (
  <VomoGameSquareElementCard
    onTap={() => {
      const rooms = partyListProvider.existing(null)?.items.filter(({ isGameSquare }) => !isGameSquare) ?? []
      const hotRoomList = rooms.slice(0, 8).map((room) => JSON.stringify(room))
      void router.push(VomoGameSquarePageRoute({ hotRoomList }))
    }}
  />
)

/** Shows pictures of games, the latest prizes that users have won, and a made-up number of players. */
function VomoGameSquareElementCard({ onTap }: { onTap: () => void }) {
  const { value: games } = useWatch(appBannerProvider(GAMES))
  const { value: wins = [] } = useWatch(vomoGameSquareControllerProvider())
  const people = useWatch(peopleNumberControllerProvider())
  const news = wins.flatMap(({ nick, win }) => (win === null ? [] : tr('{} win {} coins', nick ?? '', formatCoin(win))))
  return (
    <button
      aria-label={tr('Game')}
      className="relative h-180 overflow-clip rounded-w-16 text-start text-white transition-[scale] active:scale-97"
      onClick={onTap}
    >
      {games?.list.length ? (
        <div className="pointer-events-none size-full">
          <Carousel autoplay={2000}>
            {games.list.slice(0, 3).map(({ id, pic }) => (
              <VomoCustomLoaderNetworkImage key={id} src={pic} width={166} height={180} loading="eager" />
            ))}
          </Carousel>
        </div>
      ) : (
        <AssetGenImage src="assets/images/header_placeholder_square.webp" className="size-full object-cover" />
      )}
      <AssetGenImage src="assets/images/home_square_border.webp" className="absolute inset-0 size-full" />
      {news.length > 0 && (
        <VomoMarqueeTextWidget
          speed={60}
          className="absolute inset-x-0 top-10 ms-25 h-13 bg-linear-to-r from-[#ff8a00] to-[#ff8a00]/20 leading-none sp-10"
        >
          {news.join('    ')}
        </VomoMarqueeTextWidget>
      )}
      <AssetGenImage src="assets/images/home_game_square_gold_icon.webp" className="absolute start-0 top-5 h-24 w-33" />
      <span className="absolute start-8 bottom-8 flex items-center gap-5 rounded-w-20 bg-black/50 px-8 py-1 sp-12">
        <AssetGenImage src="assets/images/home_people_icon.webp" className="size-12" />
        {people}
      </span>
    </button>
  )
}
