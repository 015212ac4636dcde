import { DressUpType } from '#/model/me/dress_up_type'
import { overlay } from '#/overlay/overlay'
import { tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoMeStoreItemPreviewDialog } from './vomo_me_store_item_preview_dialog'
import { isScene, type Wearable, WornPreview } from './worn_preview'

/** Opens a dialog that shows how an item looks when it is used. */
export function showPropPreview(type: DressUpType, prop: Wearable & { name: string | null }): void {
  const isRoom = type === DressUpType.roomBackGround
  const address = prop.animationUrl || prop.icon || ''
  void overlay.show(
    (close) => (
      <div className="flex flex-col items-center gap-24 text-white">
        {isScene(type) ? (
          <VomoMeStoreItemPreviewDialog
            resourceUrl={address}
            {...(isRoom && { className: 'h-[min(calc(525*var(--w)),75cqh)] w-295 rounded-w-16' })}
          />
        ) : (
          <div className="flex h-200 w-300 items-center justify-center">
            <WornPreview type={type} prop={prop} />
          </div>
        )}
        <VomoIconButton
          icon="assets/images/backpack_preview_close.webp"
          label={tr('Close')}
          className="size-32"
          onClick={() => close()}
        />
      </div>
    ),
    { maskColor: 'rgb(0 0 0 / 80%)', label: prop.name ?? '' },
  )
}
