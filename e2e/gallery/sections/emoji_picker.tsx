import { LanguageInfo } from '#/model/common/language_info'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { MeModel } from '#/model/me/me_model'
import { AristocracyInfo, FaceListModel, FaceModel } from '#/model/room/face'
import { FaceListDataPro, faceListDataProProvider } from '#/services/room_manager/mic_area/emoji_provider'
import { MyUserInfo, myUserInfoProvider } from '#/services/state_manager/my_user_info'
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

myUserInfoProvider.override(
  class extends MyUserInfo {
    override async build() {
      const userBaseInfo = BaseUserInfo.fromJson({ uid: 1002, nick: 'Ben', gender: 1 })
      return MeModel.fromJson({ followingNum: 0, followerNum: 0, visitorNum: 0, receiveGiftValue: 0, userBaseInfo })
    }
  },
)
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
