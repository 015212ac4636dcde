import { useState } from 'react'
import type { GamePartyTagModel } from '#/model/home/game_party'
import { type Close, overlay } from '#/overlay/overlay'
import { HomeApi } from '#/services/api/home_api'
import { AsyncStateObject } from '#/state/state_object'
import { tr } from '#/utils/translate'
import { VomoEmberButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { Loaded } from '#/widgets/list_view/loaded'
import { PartyTag } from '#/widgets/party/party_cover'

type Tags = readonly GamePartyTagModel[]
const MOST = 2

/** All tags that a party can have. */
export class GamePartyTagList extends AsyncStateObject<Tags> {
  build(): Promise<Tags> {
    return HomeApi.partyGameTagList()
  }
}
const gamePartyTagListProvider = GamePartyTagList.provider('gamePartyTagListProvider')

/** Adds or removes a tag. A third tag replaces the oldest one. */
export const toggleTag = (chosen: Tags, tag: GamePartyTagModel): Tags => {
  const rest = chosen.filter((other) => !other.equals(tag))
  return rest.length < chosen.length ? rest : [...rest, tag].slice(-MOST)
}

/**
 * Sheet in which the user chooses up to two tags for a party. Resolves to undefined if they close it without
 * confirming.
 */
export const VomoSelectTapAlter = {
  show: (tags: Tags) =>
    overlay.show<Tags>((close) => <TagSheet tags={tags} close={close} />, { alignment: 'bottom', label: tr('Tag') }),
}

function TagSheet({ tags, close }: { tags: Tags; close: Close<Tags> }) {
  const [chosen, choose] = useState(tags)
  return (
    <div className="flex w-full flex-col items-center rounded-t-w-24 bg-panel px-16 pb-safe text-white">
      <VomoDialogIcon className="mt-8 w-32 bg-white/10" />
      <header className="grid h-52 w-full grid-cols-[1fr_auto_1fr] items-center">
        <h2 className="col-start-2 font-semibold sp-16">{tr('Tag')}</h2>
        <span className="text-end text-white/60 sp-12">{`(${chosen.length}/${MOST})`}</span>
      </header>
      <div className="flex h-264 w-full flex-col overflow-y-auto">
        <Loaded of={gamePartyTagListProvider()}>
          {(tags) => (
            <div className="grid grid-cols-3 gap-10">
              {tags.map((tag) => (
                <button
                  key={tag.id}
                  aria-pressed={chosen.some((other) => other.equals(tag))}
                  className="flex h-44 items-center justify-center rounded-w-12 bg-white/10 px-8 transition-colors sp-12 aria-pressed:bg-main-primary/30 -outline-offset-1 aria-pressed:outline aria-pressed:outline-main-primary"
                  onClick={() => choose(toggleTag(chosen, tag))}
                >
                  <PartyTag tag={tag} />
                </button>
              ))}
            </div>
          )}
        </Loaded>
      </div>
      <VomoEmberButton className="my-16" onClick={() => close(chosen)}>
        {tr('Confirm')}
      </VomoEmberButton>
    </div>
  )
}
