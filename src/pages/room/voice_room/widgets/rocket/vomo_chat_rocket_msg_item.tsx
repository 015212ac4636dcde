import type { ReactNode } from 'react'
import { IGNITER, MVP, RocketGameModel } from '#/model/room/rocket_game'
import type { ChatItemProps } from '#/pages/room/voice_room/widgets/chat_area/chat_items'
import { roomMsgProvider } from '#/services/room_manager/chat_area/room_msg'
import { type Text, tr, trWith } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'

/** Chat message: a rocket is about to start. A tap opens the gift panel, since gifts speed up the launch. */
export function VomoChatRocketMsgItem({ roomId, message }: ChatItemProps) {
  return (
    <button className="block w-full text-start" onClick={() => showGiftPanel({ roomId })}>
      <Frame
        rocket={RocketGameModel.fromJson(message.data)}
        title={tr('Rocket launch imminent!')}
        end={<AssetGenImage src="assets/images/big_rocket_chat_sl.png" className="size-44 shrink-0" />}
      >
        <p>{tr('Send a gift to speed up the launch!>>')}</p>
      </Frame>
    </button>
  )
}

/**
 * Chat message: a rocket was launched. Names its MVP and the igniter, whose gift launched it. The button congratulates
 * the MVP.
 */
export function VomoChatRocketPrizeMsgItem({ roomId, message }: ChatItemProps) {
  const rocket = RocketGameModel.fromJson(message.data)
  const mvp = rocket.winner(MVP)
  const congratulate = () => {
    if (mvp?.uid) roomMsgProvider(roomId).sendRocketMsg({ uid: mvp.uid, nick: mvp.nick ?? '' })
  }
  return (
    <Frame
      rocket={rocket}
      title={trWith('{} rocket launch successful!', <bdi>LV{rocket.level ?? 1}</bdi>)}
      end={
        <button aria-label={tr('Congratulations!')} className="shrink-0" onClick={congratulate}>
          <AssetGenImage src="assets/images/big_rocket_chat_gz.png" className="size-44" />
        </button>
      }
    >
      <Winner nick={mvp && (mvp.nick ?? '')} honour="Congratulations to {} for becoming the MVP!" />
      <Winner nick={rocket.winner(IGNITER)?.nick} honour="Congratulations to {} for becoming the igniter!" />
    </Frame>
  )
}

const Winner = ({ nick, honour }: { nick: string | null | undefined; honour: Text }) =>
  nick != null && <p className="wrap-anywhere">{trWith(honour, <bdi className="text-[#12ffff]">@{nick}</bdi>)}</p>

interface FrameProps {
  rocket: RocketGameModel
  title: ReactNode
  end: ReactNode
  children: ReactNode
}

const Frame = ({ rocket, title, end, children }: FrameProps) => (
  <div className="mx-16 mb-10 rounded-w-12 bg-[#1c2a6b]/70 p-10 text-white sp-12">
    <p className="relative isolate mb-4 flex h-36 items-center ps-40 font-semibold leading-tight">
      <AssetGenImage
        src={`assets/images/big_rocket_chat_lv${rocket.look}.png`}
        matchTextDirection
        className="absolute start-0 top-0 -z-1 h-36 w-180"
      />
      <span className="line-clamp-2 py-2">{title}</span>
    </p>
    <div className="flex items-center gap-8">
      <div className="min-w-0 grow">{children}</div>
      {end}
    </div>
  </div>
)
