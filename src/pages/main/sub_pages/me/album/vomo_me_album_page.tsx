import { meEditControllerProvider } from '#/pages/main/sub_pages/me/edit/me_edit_controller'
import { router } from '#/router/app_router'
import { usePage } from '#/router/page_stack'
import { PhotoPreviewPageRoute } from '#/router/routes'
import { act } from '#/services/actions'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { isAnimated } from '#/utils/files/is_animated'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { Loaded } from '#/widgets/list_view/loaded'
import { pickPicture, uploadPicture } from '#/widgets/pictures/picture_picker'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { showCenterToast } from '#/widgets/vomo_toast'
import { AlbumGrid } from './album_grid'
import { meAlbumControllerProvider } from './me_album_controller'

async function addPhoto(): Promise<void> {
  const picture = await pickPicture()
  if (!picture) return
  const vipLevel = myUserInfoProvider().value?.userBaseInfo.userLevel?.vipLevel ?? 0
  if (vipLevel < 2 && (await isAnimated(picture))) return showCenterToast(tr('VIP2 or higher can set GIF album'))
  const stored = await uploadPicture(picture, 'me_album_upload')
  if (stored) meAlbumControllerProvider.existing()?.add(stored.url)
}

/** Page where the signed-in user adds, deletes and sorts their photos. Changes are saved when they tap "Done". */
export function VomoMeAlbumPage() {
  const page = usePage()
  const stored = meEditControllerProvider()
  useWatch(stored)
  const controller = meAlbumControllerProvider()
  const album = useWatch(controller)
  const { photos } = controller

  const save = () => {
    const done = album.value?.addPhoto ? tr('Success') : undefined
    void act('album', [album.value!], (album) => controller.save(album), { done, close: () => page.close() })
  }
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={album.value ? tr('Album({}/{})', photos.length, album.value.photoMaxAmount) : tr('Album')}
        actions={
          <button
            disabled={!album.value?.isChange}
            className="h-32 rounded-full bg-[#17ebad] px-16 font-medium text-black sp-13 disabled:bg-main-gray disabled:opacity-60"
            onClick={save}
          >
            {tr('Done')}
          </button>
        }
      />
      <div className="min-h-0 grow overflow-y-auto p-10 pb-safe">
        <Loaded of={controller}>
          {({ tiles }) => (
            <AlbumGrid
              photos={photos}
              canAdd={tiles.length > photos.length}
              onAdd={addPhoto}
              onMove={(from, to) => controller.move(from, to)}
              onOpen={(initialIndex) =>
                router.push(PhotoPreviewPageRoute({ initialIndex, imageUrls: photos.map(({ photoUrl }) => photoUrl) }))
              }
              onRemove={async (photo) => {
                if (await VomoGeneralDialog.ask({ headline: tr('Confirm delete this photo?') }))
                  controller.remove(photo)
              }}
            />
          )}
        </Loaded>
      </div>
    </VomoCommonBGView>
  )
}
