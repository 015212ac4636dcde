import { int, record, text } from '#/model/record'
import { isMe } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { CardPicture, type CardProps, ThingCard } from './card'

const FOR_EVER = -1

export class StoreGift extends record('StoreGift', {
  icon: text,
  name: text,
  /** Number of days for which the item is valid, or -1 for ever. */
  count: int,
  targetUserId: int,
}) {}

export const P2PChatSendStoreWidget = ({ payload: { icon, name, count, targetUserId } }: CardProps<StoreGift>) => (
  <ThingCard
    picture={<CardPicture src={icon} size={56} className="rounded-w-10" />}
    hint={tr(isMe(targetUserId) ? 'Sent you' : 'You sent')}
  >
    <span dir="auto" className="truncate">
      {name}
    </span>
    <span className="text-[#9a5b00]">{count === FOR_EVER ? tr('Perpetually valid') : tr('{} Days', count)}</span>
  </ThingCard>
)
