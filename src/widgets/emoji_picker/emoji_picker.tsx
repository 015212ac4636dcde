/*
 * Draws a panel of emoji with one page for each group and a row of tabs below it. The pager and
 * the tabs share one index, so a change in either moves the other. A tap hands the face to `send`,
 * which checks the lock again at that moment and either opens the dialog or posts the face to the
 * current room as JSON. The cells compute the same lock only for their look.
 */
import { useState } from 'react'
import type { FaceModel } from '#/model/room/face'
import { router } from '#/router/app_router'
import { AristocracyPageRoute } from '#/router/routes'
import { sendToRoomChat } from '#/services/room_manager/chat_area/room_msg'
import { faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useReload, useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration, trName } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { TabPager } from '#/widgets/tab_pager'
import { VomoAristocracyEmojiDialog } from './vomo_aristocracy_emoji_dialog'

/**
 * Sends an emoji to the room. If the user's noble title is too low for it, a dialog offers to buy a higher title
 * instead.
 */
function send(face: FaceModel) {
  const { aristocracyInfo: grade } = face
  if (faceListDataProProvider().isLocked(face) && grade) {
    // The page index is one less than the title's level: level 3 opens index 2. Level 0 would give
    // -1, so the result is raised to 0.
    const initialIndex = Math.max(0, grade.aristocracyLevel - 1)
    VomoAristocracyEmojiDialog.show(
      () => void router.push(AristocracyPageRoute({ initialIndex })),
      trName(grade.nameMap),
    )
    return
  }
  // The message carries the whole face, but `FaceListDataPro.find` uses only its id and looks up
  // the pictures in the receiver's own list. The call isn't awaited, so nothing here reacts to its
  // result.
  void sendToRoomChat(roomManagerProvider().currentRoomID, 'RoomScreenExpressionEvent', JSON.stringify(face))
}

/** Emoji that the user can send to the room, in tabs. A lock marks those that need a higher noble title. */
export function EmojiPicker() {
  const faces = faceListDataProProvider()
  // The empty default lets the tab row render before the groups have loaded. The pager doesn't use
  // this list: `Loaded` passes it one of the same name.
  const { value: groups = [] } = useWatch(faces)
  const [index, setIndex] = useState(0)
  useReload(faces)
  return (
    <div className="w-full bg-white pb-safe text-black">
      <div className="flex h-240 flex-col">
        <Loaded of={faces}>
          {(groups) => (
            <TabPager index={index} onIndexChange={setIndex}>
              {groups.map(({ classify, expressionInfoDTOS: faces }) => (
                <div key={classify} className="grid grid-cols-4 gap-x-16 gap-y-26 overflow-y-auto px-20 pt-16">
                  {faces?.map((face) => (
                    <Face key={face.id} face={face} />
                  ))}
                </div>
              ))}
            </TabPager>
          )}
        </Loaded>
      </div>
      <div role="tablist" className="flex h-44 gap-8 overflow-x-auto border-t-[0.5px] border-black/5 p-8">
        {groups.map(({ classify, pic }, i) => (
          <button
            key={classify}
            role="tab"
            aria-selected={i === index}
            aria-label={`${i + 1}`}
            className="shrink-0 rounded-w-6 aria-selected:bg-widget-background"
            onClick={() => setIndex(i)}
          >
            <VomoNetworkImage src={pic} width={38.5} height={28} error="assets/images/emoji.webp" />
          </button>
        ))}
      </div>
    </div>
  )
}

function Face({ face }: { face: FaceModel }) {
  // The watch is on the user's info, although the lock is read from the face provider, because a
  // new title can unlock a face while the panel is open. A locked face stays clickable, since the
  // tap is what opens the dialog.
  const isLocked = useWatch(myUserInfoProvider(), () => faceListDataProProvider().isLocked(face))
  return (
    <button
      aria-label={GlobalTextDecoration.toggle(face.arName, face.enName) || `${tr('Faces')} ${face.id}`}
      className={`relative flex aspect-square items-center justify-center ${isLocked ? 'opacity-30' : ''}`}
      onClick={() => send(face)}
    >
      <VomoNetworkImage src={face.staticPic} size={64} />
      {isLocked && <AssetGenImage src="assets/images/face_lock.webp" className="absolute end-0 top-0 size-20" />}
    </button>
  )
}
