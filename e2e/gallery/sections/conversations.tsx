import { BaseUserInfo } from '#/model/me/base_user_info'
import { MeModel } from '#/model/me/me_model'
import { AttestationTagInfo, UserLevel } from '#/model/me/user_details'
import { ConversationList, conversationListProvider } from '#/services/im/conversation_list'
import type { ImConversation, ImElement } from '#/services/im/im_sdk'
import { UserInfo, userInfoProvider } from '#/services/state_manager/people/user_info'
import { serverNow } from '#/utils/server_clock'
import { VomoConversationListWidget } from '#/widgets/chat/vomo_conversation_list_widget'
import type { Examples } from '../gallery'

const names = ['Ana', 'ليلى أحمد', 'Ben', 'The one with the very long name, which no row can hold', 'Çağla', 'دانة']
const texts = [
  'See you tonight',
  'شكراً جزيلاً!',
  'A text that is far too long for the list, and ends somewhere',
  '🌹🌹🌹',
]

const conversation = (i: number): ImConversation => {
  const userID = `${i < 2 ? 10_000 + i : i}`
  const element: ImElement =
    i === 0
      ? { type: 'custom', data: JSON.stringify({ type: 'MissionMsg', payload: '{}' }) }
      : { type: 'text', text: texts[i % texts.length]! }
  return {
    conversationID: `c2c_${userID}`,
    userID,
    showName: names[i % names.length]!,
    isPinned: i < 3,
    isMuted: false,
    unreadCount: i % 3 ? 0 : i * 7,
    lastMessage: {
      msgID: `${i}`,
      userID,
      sender: userID,
      isSelf: false,
      timestamp: Math.floor(serverNow() / 1000) - 40 * i ** 3,
      sequence: 0,
      status: i % 5 === 4 ? 'failed' : 'sent',
      isPeerRead: false,
      element,
    },
  }
}

userInfoProvider.override(
  class extends UserInfo {
    override async build() {
      const { uid } = this
      const tags = ['ic_tag_hot', 'ic_vip'].map((name) =>
        AttestationTagInfo.fromJson({ tagPic: `assets/images/${name}.webp`, type: 1 }),
      )
      const userBaseInfo = BaseUserInfo.fromJson({
        uid,
        nick: names[uid % names.length],
        gender: 1 + (uid % 2),
        avatar: uid % 4 ? `assets/images/${['me_header_bg', 'vip1_top_bg', 'vip6_top_bg'][uid % 3]}.webp` : null,
        userLevel: UserLevel.fromJson({ vipColor: uid % 4 === 3 ? '#ff4d4d,#eab96c' : '' }),
        tagPicInfos: uid % 5 ? [] : tags,
      })
      return MeModel.fromJson({ followingNum: 0, followerNum: 0, visitorNum: 0, receiveGiftValue: 0, userBaseInfo })
    }
  },
)
conversationListProvider.override(
  class extends ConversationList {
    override async build() {
      return Array.from({ length: 100 }, (_, i) => conversation(i))
    }
  },
)

export default {
  'A hundred conversations': () => (
    <div className="-mx-16 flex h-720 flex-col">
      <VomoConversationListWidget isInRoom={false} />
    </div>
  ),
} satisfies Examples
