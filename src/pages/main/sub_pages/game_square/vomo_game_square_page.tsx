import { envProvider } from '#/config/env'
import type { AssetImage } from '#/gen/assets'
import type { AppBannerModel } from '#/model/common/client_init'
import type { HomeListModel } from '#/model/home/home_list_model'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { appBannerProvider, GAMES } from '#/services/state_manager/app_banner'
import { useReload, useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { GameTag } from '#/widgets/game_tag'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { NetworkImageWidget } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { hotRoomsProvider, vomoGameSquareControllerProvider } from './vomo_game_square_controller'
import { WinFeed } from './win_feed'

/** Page of the game square, with the latest prizes that users have won, some rooms, and all games. */
export function VomoGameSquarePage({ hotRoomList }: { hotRoomList?: readonly string[] }) {
  const hotRooms = hotRoomsProvider(hotRoomList)
  const { value: rooms = [] } = useWatch(hotRooms)
  const { value: wins } = useWatch(vomoGameSquareControllerProvider())
  useReload(appBannerProvider(GAMES))
  return (
    <div className="relative isolate flex size-full flex-col text-white">
      <AssetGenImage src="assets/images/game_square_bg.webp" className="absolute inset-0 -z-2 size-full object-cover" />
      <div className="absolute inset-x-0 top-0 z-1">
        <VomoSimpleAppBar noNeedBg />
      </div>
      <div className="flex grow flex-col gap-5 overflow-y-auto pb-120">
        <div className="relative h-380 shrink-0">
          <AssetGenImage src="assets/images/game_square_bg_top.webp" className="w-full" />
          <AssetGenImage
            src="assets/images/game_square_bg_data.webp"
            className="absolute top-100 left-1/2 h-276 w-346 -translate-x-1/2"
          />
          {wins && <WinFeed wins={wins} />}
        </div>
        <HotRooms rooms={rooms} />
        <Loaded
          of={appBannerProvider(GAMES)}
          part={({ list }) => list}
          loading={<Outlines className={grid} place="aspect-square rounded-w-12" />}
          empty=""
        >
          {(games) => <Games games={games} onPlay={(url) => hotRooms.enterRoomFromGame(url)} />}
        </Loaded>
      </div>
      <button
        aria-label={tr('Join now')}
        className="absolute inset-x-0 bottom-0 mx-auto w-297 pb-safe transition-[scale] active:scale-97"
        onClick={() => LinkHandle.enterOwnRoom({ isNeedOpenBigWin: true })}
      >
        <AssetGenImage src="assets/images/game_square_play.webp" className="h-68 w-full" />
      </button>
    </div>
  )
}

const kindIcons: Readonly<Record<number, AssetImage>> = {
  2: 'assets/images/ic_home_hall_icon.webp',
  3: 'assets/images/ic_home_mining.webp',
}

const HotRooms = ({ rooms }: { rooms: readonly HomeListModel[] }) => (
  <div className="flex shrink-0 justify-between gap-10 overflow-x-auto px-21">
    {rooms.map(({ roomId, uid, title, cover, type }) => (
      <button
        key={roomId}
        aria-label={title}
        className="relative grid size-76 shrink-0 place-items-center transition-[scale] active:scale-97"
        onClick={() => void roomManagerProvider().tryEnterRoom(roomId, { fromUid: uid })}
      >
        <AssetGenImage src="assets/images/game_square_border.webp" className="absolute inset-0 size-full" />
        <VomoAvatarWidget avatar={cover} size={56} />
        <AssetGenImage
          src={kindIcons[type] ?? 'assets/images/ic_home_live_friend_icon.webp'}
          className="absolute end-5 bottom-0 w-22"
        />
      </button>
    ))}
  </div>
)

const grid = 'm-4 grid grid-cols-4 gap-10 p-12'

/** Enters a random room and opens the game with this URL there. */
type Play = (url: string) => unknown

const Games = ({ games, onPlay }: { games: readonly AppBannerModel[]; onPlay: Play }) => (
  <>
    <header className="flex shrink-0 items-center gap-10 px-16">
      <h2 className="grow font-bold sp-18 after:block after:h-2 after:w-30 after:bg-[#ff2bd6]">{tr('Game')}</h2>
      <VomoIconButton
        icon="assets/images/game_square_share_invite.webp"
        label={tr('Invite friends')}
        className="size-28"
        onClick={() => LinkHandle.shareInvite('square')}
      />
      <VomoIconButton
        icon="assets/images/game_square_customer_service.webp"
        label={tr('Customer service')}
        className="size-28"
        onClick={LinkHandle.openCustomerService}
      />
      <VomoIconButton
        icon="assets/images/game_square_recharge.webp"
        label={tr('Recharge')}
        className="size-30"
        onClick={() => LinkHandle.openOwnPage(envProvider().state.walletUrl)}
      />
    </header>
    <div className={`shrink-0 rounded-w-20 bg-[#7a3cff]/25 ${grid}`}>
      {games.map((game) => (
        <Game key={game.id} game={game} onPlay={onPlay} />
      ))}
    </div>
  </>
)

const Game = ({ game: { name, pic, routeUrl, tagList }, onPlay }: { game: AppBannerModel; onPlay: Play }) => (
  <button
    aria-label={name || tr('Game')}
    className="relative aspect-square overflow-clip rounded-w-12 transition-[scale] active:scale-97"
    onClick={() => routeUrl && onPlay(routeUrl)}
  >
    <NetworkImageWidget src={pic} width={76} height={76} />
    <GameTag tags={tagList} className="top-0 left-0 h-18 w-30" />
  </button>
)
