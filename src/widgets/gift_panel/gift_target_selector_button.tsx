import { useRef, useState } from 'react'
import { UNKNOWN } from '#/extension/ex_int'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { chooseAbove } from '#/widgets/dialogs/choose_above'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import {
  type GiftTarget,
  giftAudienceProvider,
  giftCandidatesProvider,
  selectedGiftTargetProvider,
  selectedGiftUsersProvider,
} from './choice/gift_receivers'

const labels = { select: 'Select', all_mic: 'All Mic', all_room: 'All Room' } as const

/**
 * Button with a menu of groups that can get the gift, and a row of the users on a seat. A ring marks the selected
 * users.
 */
export function GiftTargetSelectorButton({ roomId }: { roomId: string }) {
  const candidates = useWatch(giftCandidatesProvider(roomId))
  const target = useWatch(selectedGiftTargetProvider(roomId))
  const users = selectedGiftUsersProvider(roomId)
  const uids = useWatch(users)
  const audience = useWatch(giftAudienceProvider(roomId))
  const [isOpen, setOpen] = useState(false)
  const button = useRef<HTMLButtonElement>(null)

  const label = (target: GiftTarget, count: number | null) => `${tr(labels[target])} (${count ?? UNKNOWN})`
  const openMenu = async () => {
    setOpen(true)
    const seated = [
      ['select', tr('Select')],
      ['all_mic', label('all_mic', candidates.length)],
    ] as const
    const chosen = await chooseAbove<GiftTarget>(
      button.current,
      [...(candidates.length ? seated : []), ['all_room', label('all_room', audience)]],
      { label: tr('Send Gifts') },
    )
    setOpen(false)
    if (chosen) users.choose(chosen)
  }
  return (
    <>
      <button
        ref={button}
        className="reach flex shrink-0 items-center gap-4 sp-12"
        aria-expanded={isOpen}
        onClick={openMenu}
      >
        {label(target, target === 'all_room' ? audience : uids.length)}
        <AssetGenImage
          src="assets/images/ic_outline_uparrow.webp"
          className={`size-16 transition-transform ${isOpen ? 'rotate-180' : ''}`}
        />
      </button>
      {target !== 'all_room' && (
        <div className="ms-10 flex min-w-0 grow gap-8 overflow-x-auto p-4">
          {candidates.map(({ position, roomUserBaseDto }) => {
            const { uid, avatar, gender, nick } = roomUserBaseDto!.userBase
            return (
              <button
                key={uid}
                aria-label={nick}
                aria-pressed={uids.includes(uid)}
                className="reach shrink-0 rounded-full outline-2 outline-transparent transition-[outline-color] aria-pressed:outline-gold"
                onClick={() => users.toggle(uid)}
              >
                <VomoAvatarWidget avatar={avatar} gender={gender} size={24} />
                <span className="absolute -end-2 -bottom-2 min-w-12 rounded-full bg-panel text-center leading-[calc(12*var(--w))] sp-10">
                  {position + 1}
                </span>
              </button>
            )
          })}
        </div>
      )}
    </>
  )
}
