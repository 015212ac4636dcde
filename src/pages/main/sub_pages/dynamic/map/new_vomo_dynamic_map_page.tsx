/*
 * Shows a full-page map with pins for nearby posts and for the user, below buttons that lead to
 * other pages. An effect runs `locate` after the first render, and the locate button runs it
 * again. Its result feeds two states: `centre` follows each new position, while `here` keeps the
 * first one and decides which list of posts is watched. The pins are derived from `here` and the
 * loaded posts.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { VomoConversationListInRoom } from '#/pages/room/voice_room/vomo_conversation_list_in_room'
import { type Place, position } from '#/platform/position'
import { router } from '#/router/app_router'
import { DynamicCameraPageRoute, DynamicMatchPageRoute, DynamicMePageRoute } from '#/router/routes'
import { DynamicApi } from '#/services/api/dynamic_api'
import { conversationUnreadCountProvider } from '#/services/im/conversation_list'
import { vomoIMConnectStatuProvider } from '#/services/im/im_manager'
import { useWatch } from '#/state/use_state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { reconnectIm } from '#/widgets/chat/vomo_im_connect_widget'
import { type MapPin, MapView } from '#/widgets/map/map_view'
import { pinsOf } from './moment_pin'
import { momentsNearbyProvider } from './moments_nearby'
import { showPositionError } from './show_position_error'
import { useMapCentre } from './use_map_centre'

/** Map with posts near the user. */
export function NewVomoDynamicMapPage() {
  const [centre, setCentre] = useMapCentre()
  const [here, setHere] = useState<Place>()
  // Undefined until the first position is known, so no posts are requested before then.
  const list = here && momentsNearbyProvider(here.latitude, here.longitude)
  const moments = useWatch(list)?.value
  // Keeps the same array until the position or the posts change, so that a render for another
  // reason, such as a new centre, doesn't hand new pins to the map.
  const pins = useMemo(() => {
    // The user's own pin has no `onTap`, unlike those of the posts. It is appended after them,
    // because later pins cover earlier ones.
    const own: MapPin[] = here ? [{ ...here, id: 0, label: tr('Me') }] : []
    return pinsOf(moments ?? []).concat(own)
  }, [here, moments])

  /**
   * Moves the map to the user's current position, and reports that to the server. The posts are only loaded for the
   * first position.
   */
  const locate = async () => {
    // If this rejects, nothing below runs and the error goes to the caller: the call at the start
    // logs it, a tap on the button shows a toast.
    const place = await position.current()
    setCentre(place)
    // Later calls leave `here` as it is, so the same list stays in use when the map moves to a new
    // position.
    setHere((first) => first ?? place)
    // Not awaited, and a failure is dropped, because the map works without the server knowing the
    // position.
    void DynamicApi.userModifyCoordinate(place).catch(() => {})
  }
  const start = useEffectEvent(() =>
    locate().catch((error) => Logger.user('location_failed', 'No position for the map of posts', error)),
  )
  useEffect(() => void start(), [])

  return (
    <div className="relative size-full bg-[#21180f]">
      {centre && <MapView centre={centre} pins={pins} />}
      <header className="pointer-events-none absolute inset-x-0 top-0 flex items-start justify-between px-10 pt-safe *:pointer-events-auto">
        <VomoBackButton className="mt-10 size-36 rounded-full bg-black/40" />
        <div className="me-10 mt-10 flex flex-col gap-20">
          <VomoIconButton
            icon="assets/images/dynamic_me.webp"
            label={tr('Me')}
            className="size-50"
            onClick={() => router.push(DynamicMePageRoute())}
          />
          <VomoIconButton
            icon="assets/images/dynamic_map_permisson.webp"
            label={tr('Locate me button')}
            className="size-50"
            onClick={() => void locate().catch(showPositionError)}
          />
        </div>
      </header>
      <div className="absolute inset-x-0 bottom-50 flex items-center justify-center gap-30">
        <Messages />
        <VomoIconButton
          icon="assets/images/dynamic_map_photo_add.webp"
          label={tr('Camera')}
          className="w-73"
          onClick={() => router.push(DynamicCameraPageRoute({ invitationId: 0 }))}
        />
        <VomoIconButton
          icon="assets/images/dynamic_map_match.webp"
          label={tr('Go and have a look')}
          className="w-60"
          onClick={() => router.push(DynamicMatchPageRoute({ longitude: 0, latitude: 0 }))}
        />
      </div>
    </div>
  )
}

function Messages() {
  // Only state 0 counts as connected. In any other state, a tap on the button reconnects instead
  // of opening the conversations.
  const isConnected = useWatch(vomoIMConnectStatuProvider()) === 0
  // While the count has no value yet, it is taken as 0, which hides the badge.
  const { value: count = 0 } = useWatch(conversationUnreadCountProvider())
  return (
    <div className="relative">
      <VomoIconButton
        icon="assets/images/dynamic_map_message.webp"
        label={tr('Message')}
        className="block w-60"
        onClick={isConnected ? VomoConversationListInRoom.show : reconnectIm}
      />
      {count > 0 && (
        <span className="pointer-events-none absolute end-5 top-3 max-w-full truncate rounded-w-20 bg-badge px-8 py-2 text-white leading-none sp-10">
          {count}
        </span>
      )}
    </div>
  )
}
