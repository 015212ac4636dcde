import { LanguageInfo } from '#/model/common/language_info'
import { AristocracyInfo, FaceListModel, FaceModel } from '#/model/room/face'
import { FaceListDataPro, faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { EmojiPicker } from '#/widgets/emoji_picker/emoji_picker'
import type { Examples } from '../gallery'

const pictures = ['emoji', 'gold_coin_1', 'diamond_icon', 'golden_icon', 'badge', 'app_loading']
const duke = new AristocracyInfo({
  aristocracyLevel: 3,
  userCurAristocracyLevel: 2,
  iconUrl: '',
  nameMap: LanguageInfo.fromJson({ en: 'Duke', ar: 'دوق' }),
})
const face = (id: number) =>
  new FaceModel({
    id,
    type: 1,
    enName: `Face ${id}`,
    staticPic: `assets/images/${pictures[id % pictures.length]}.webp`,
    dynamicPic: '',
    sort: id,
    aristocracyInfo: id % 5 ? null : duke,
  })

faceListDataProProvider.override(
  class extends FaceListDataPro {
    override async build() {
      return pictures.slice(0, 3).map(
        (picture, classify) =>
          new FaceListModel({
            classify,
            pic: `assets/images/${picture}.webp`,
            expressionInfoDTOS: Array.from({ length: 10 }, (_, i) => face(classify * 10 + i + 1)),
          }),
      )
    }
  },
)

export default { EmojiPicker } satisfies Examples
