import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import type { AssetImage } from '#/gen/assets'
import type { GamePartyModel } from '#/model/home/game_party'
import { overlay } from '#/overlay/overlay'
import { router } from '#/router/app_router'
import { GamePartyCreatPageRoute } from '#/router/routes'
import { isMe } from '#/services/state_manager/authentication_state'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { Loaded } from '#/widgets/list_view/loaded'
import { PartyAction } from '#/widgets/party/party_action'
import { PartyPicture, PartyTime } from '#/widgets/party/party_cover'
import { TabBar } from '#/widgets/tab_bar'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { gamePartyDetialProvider, gamePartyFollowerListProvider } from './game_party_detial'
import { GamePartyPersonItem } from './game_party_person_item'
import { GamePartyRankItem } from './game_party_rank_item'

const look = {
  act: 'bg-linear-to-r from-main-deep to-main-primary text-white',
  done: 'bg-white/10 text-white',
  over: 'bg-white/10 text-white/30',
}

/** Details of a party. The host can edit or cancel it until it begins. */
export function GamePartyDetialPage({ partyId }: { partyId: number }) {
  const detail = gamePartyDetialProvider(partyId)
  const state = useWatch(detail)
  const party = state.value
  const canEdit = party?.isUpcoming && isMe(party.createUserInfo.uid)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={tr('Party Detail')}
        actions={
          canEdit && (
            <VomoIconButton
              icon="assets/images/ic_more_dot.webp"
              label={tr('More')}
              className="me-6 size-24"
              onClick={({ currentTarget }) => showHostMenu(partyId, currentTarget)}
            />
          )
        }
      />
      <div className="flex min-h-0 grow flex-col overflow-y-auto">
        <Loaded of={detail}>{(party) => <Details party={party} />}</Loaded>
      </div>
      {party && !party.isLive && (
        <footer className="flex shrink-0 justify-center px-16 pt-16 pb-safe">
          <PartyAction
            party={party}
            look={look}
            className="mb-16 h-56 w-full font-semibold sp-16"
            onReminded={() => gamePartyFollowerListProvider(partyId).refresh()}
          />
        </footer>
      )}
    </VomoCommonBGView>
  )
}

function Details({ party }: { party: GamePartyModel }) {
  const [tab, setTab] = useState(0)
  const panel = 'mx-16 mb-16 flex min-h-380 shrink-0 flex-col rounded-w-16 bg-white/10 p-16'
  return (
    <>
      <PartyPicture party={party} className="mx-16 mt-12 h-140 shrink-0 rounded-w-12 sp-12" />
      <div className="flex flex-col gap-12 p-16">
        <h1 dir="auto" className="font-semibold sp-16">
          {party.topic}
        </h1>
        <Description key={party.description}>{party.description}</Description>
        <div className="flex flex-wrap gap-8">
          {party.isUpcoming && (
            <Chip icon="assets/images/ic_line_countdown_grat.webp">
              <PartyTime party={party} />
            </Chip>
          )}
          <Chip icon="assets/images/ic_line_reminded_gray.webp">{party.subscribeNum}</Chip>
        </div>
      </div>
      <i className="h-10 shrink-0 bg-black/20" />
      <TabBar
        tabs={[tr('Person'), tr('Data')]}
        index={tab}
        onIndexChange={setTab}
        className="h-52"
        tabClassName="h-full grow basis-0 text-white/60 sp-14 aria-selected:font-bold aria-selected:text-white aria-selected:sp-16"
        mark="mb-6 h-3 w-15 rounded-full bg-white"
      />
      <section hidden={tab !== 0} className={panel}>
        <GamePartyPersonItem party={party} />
      </section>
      <section hidden={tab !== 1} className={`h-380 ${panel}`}>
        <GamePartyRankItem party={party} />
      </section>
    </>
  )
}

const Chip = ({ icon, children }: { icon: AssetImage; children: ReactNode }) => (
  <span className="flex h-26 items-center gap-4 rounded-full bg-white/10 px-10 text-white/60 sp-12">
    <AssetGenImage src={icon} className="size-14" />
    {children}
  </span>
)

/** Shows up to three lines of a party's description. If it is longer, a button shows the rest. */
function Description({ children }: { children: string | null | undefined }) {
  const text = useRef<HTMLParagraphElement>(null)
  const [isOpen, setOpen] = useState(false)
  const [isCut, setCut] = useState(false)
  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) =>
      setCut(entry!.target.scrollHeight > entry!.target.clientHeight + 1),
    )
    observer.observe(text.current!)
    return () => observer.disconnect()
  }, [isOpen])
  return (
    <div>
      <p
        ref={text}
        dir="auto"
        className={`wrap-anywhere whitespace-pre-line text-white/60 sp-12 ${isOpen ? '' : 'line-clamp-3'}`}
      >
        {children}
      </p>
      {isCut && !isOpen && (
        <button className="reach ms-auto flex items-center gap-2 text-white/60 sp-12" onClick={() => setOpen(true)}>
          {tr('More')}
          <AssetGenImage src="assets/images/ic_outline_uparrow_blue.webp" className="size-12" />
        </button>
      )}
    </div>
  )
}

function showHostMenu(partyId: number, target: Element): void {
  const cancel = async () => {
    const message = tr('multiple cancellations may disqualify you from hosting the party. Confirm the cancellation?')
    const isSure = await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Confirm') })
    if (isSure) await gamePartyDetialProvider(partyId).cancle()
  }
  const entries = [
    [tr('Edit Party'), () => router.push(GamePartyCreatPageRoute({ partyId }))],
    [tr('Cancel Party'), cancel],
  ] as const
  void overlay.show(
    (close) => (
      <div className="me-16 mt-4 flex flex-col divide-y divide-black/10 rounded-w-12 bg-white px-16 text-black/90 shadow-lg sp-14">
        {entries.map(([label, run]) => (
          <button
            key={label}
            className="h-48 text-start"
            onClick={() => {
              close()
              void run()
            }}
          >
            {label}
          </button>
        ))}
      </div>
    ),
    { target, alignment: 'bottom-end' },
  )
}
