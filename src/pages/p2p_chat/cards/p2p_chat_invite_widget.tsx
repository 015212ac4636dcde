import { act } from '#/services/actions'
import { useWatch } from '#/state/use_state_object'
import { LinkHandle } from '#/utils/links/link_handle'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import type { CardProps } from './card'
import { type Answer, BD, HOST, type Invitation, invitationStatusProvider, Status } from './invitation_status'

const looks = {
  agent: {
    title: 'Invite you to be an agent>>',
    background: 'assets/images/chat_im_invite_agent.webp',
    button: 'assets/images/chat_im_invite_agent_accept.webp',
    colour: 'text-[#3ea6ff]',
  },
  host: {
    title: 'Invite you to be a host>>',
    background: 'assets/images/chat_im_invite_host.webp',
    button: 'assets/images/chat_im_invite_host_accept.webp',
    colour: 'text-[#ff6583]',
  },
  bd: {
    title: 'Invite you to be a BD>>',
    background: 'assets/images/chat_im_invite_bd.webp',
    button: 'assets/images/chat_im_invite_bd_accept.webp',
    colour: 'text-[#865cff]',
  },
} as const

/**
 * A card with an invitation to become an agent, a host or a BD (business developer). The invited user can accept or
 * reject it here.
 */
export function P2PChatInviteWidget({ payload: invitation, message: { isSelf } }: CardProps<Invitation>) {
  const status = useWatch(invitationStatusProvider(invitation))
  const { title, background, button, colour } =
    looks[invitation.type === BD ? 'bd' : invitation.type === HOST ? 'host' : 'agent']
  const closedAs: Partial<Record<typeof status, Text>> = {
    [Status.rejected]: isSelf ? 'Rejected' : 'Invitation rejected',
    [Status.expired]: isSelf ? 'Expired' : 'Invitation expired',
  }
  const closed = closedAs[status]
  return (
    <div className={`relative flex h-116 w-226 flex-col overflow-clip rounded-w-12 font-medium sp-14 ${colour}`}>
      <AssetGenImage src={background} matchTextDirection className="absolute inset-0 size-full" />
      <button
        disabled={isSelf}
        className="flex h-66 items-center ps-74 pe-17 text-start font-bold text-white"
        onClick={() => openDetails(invitation)}
      >
        <span className="line-clamp-2">{tr(title)}</span>
      </button>
      <div className="relative flex grow items-center justify-center gap-10">
        {status === Status.waits && isSelf && tr('Pending Acceptance')}
        {status === Status.waits && !isSelf && (
          <>
            <button
              ref={ignoreStrayTaps}
              className="h-28 w-100 rounded-w-6 border border-current"
              onClick={() => void send(invitation, Status.rejected)}
            >
              {tr('Reject')}
            </button>
            <button ref={ignoreStrayTaps} className="h-28 w-100 text-white" onClick={() => void accept(invitation)}>
              <AssetGenImage src={button} className="absolute inset-x-0 top-0 h-35 w-full" />
              <span className="relative">{tr('Accept')}</span>
            </button>
          </>
        )}
        {status === Status.accepted && tr('Accepted')}
      </div>
      {closed && <p className="absolute inset-0 bg-black/40 pt-80 text-center text-white">{tr(closed)}</p>}
    </div>
  )
}

const openDetails = ({ id, type, serverType, channel, uid }: Invitation) =>
  LinkHandle.openInvitation({ id, type: serverType, channel, uid }, type === BD ? 'imsysteminvitebd' : undefined)

const send = (invitation: Invitation, answer: Answer) =>
  act(`invitation ${invitation.id}`, [answer], (answer) => invitationStatusProvider(invitation).answer(answer))

/** Accepts an invitation. New hosts and agents first have to confirm what happens to their diamonds. */
async function accept(invitation: Invitation) {
  if (invitation.type === BD) return send(invitation, Status.accepted)
  const settlement =
    invitation.serverType === HOST
      ? 'After becoming a live-streamer, your diamond income will be settled on the 16th and 1st of each month (UTC+0) in accordance with the live-streaming policy.'
      : 'After becoming an agent, your diamond income will be settled on the 16th and 1st of each month (UTC+0) according to the policy.'
  const exchange = 'Your current diamond balance will be cleared and converted into gold coins at a ratio of 4:1.'
  return VomoMessagePopUp.show(tr('Tips'), 'row', {
    tag: 'invite_host',
    messageWidget: (
      <ol className="flex list-inside list-decimal flex-col gap-5 text-start">
        <li>{tr(settlement)}</li>
        <li>{tr(exchange)}</li>
      </ol>
    ),
    onConfirmPressed: async (close) => {
      if (await send(invitation, Status.accepted)) close(true)
    },
  })
}
