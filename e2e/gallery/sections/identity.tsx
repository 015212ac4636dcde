import { useState } from 'react'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { RichTextInput } from '#/widgets/text/rich_text_input'
import { VomoAvatarWidget, VomoMultipleUserAvatar } from '#/widgets/user/vomo_avatar'
import { VomoMarqueeTagWidget } from '#/widgets/user/vomo_marquee_tag_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { VomoUserTagsWidget, WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import type { Examples } from '../gallery'

const picture = 'assets/images/appicon.webp'
const broken = 'data:image/webp;base64,AAAA'
const frame = (name: string, kind: 'svga' | 'webp') => `demo/props/${name}_frame.${kind}`

const level = {
  activeLevel: 3,
  activeLevelIcon: picture,
  charmLevel: 12,
  charmLevelIcon: broken,
  wealthLevel: 45,
  vipMedal: 'assets/images/ic_vip.webp',
  aristocracyEnIcon: 'assets/images/aristocracy_icon.webp',
  aristocracyArIcon: 'assets/images/aristocracy_icon.webp',
  plaqueEn: 'assets/images/lifting_the_ban_en.webp',
  plaqueAr: 'assets/images/lifting_the_ban_ar.webp',
}
const user = BaseUserInfo.fromJson({
  uid: 1001,
  nick: 'Ana',
  gender: 2,
  createTime: Date.now() - 3 * 86_400_000,
  userLevel: level,
  userWearMedalVOS: ['badge', 'ic_honor'].map((name, i) => ({
    id: name,
    icon: `assets/images/${name}.${i ? 'png' : 'webp'}`,
    sortingOrder: i,
  })),
  tagPicInfos: [
    {
      tagPic: 'assets/images/ic_tag_hot.webp',
      type: 1,
      descEn: 'Official host',
      descAr: 'مضيف رسمي',
      endTime: Date.now(),
    },
  ],
})
const newcomer = BaseUserInfo.fromJson({ uid: 1002, nick: 'Ben', gender: 1 })

export default {
  'VomoAvatarWidget: picture, default pictures, broken picture, soft square': () => (
    <div className="flex gap-12">
      <VomoAvatarWidget avatar={picture} size={48} alt="Ana" onTap={() => {}} />
      {[1, 2, 0].map((gender) => (
        <VomoAvatarWidget key={gender} avatar={null} gender={gender} size={48} />
      ))}
      <VomoAvatarWidget avatar={broken} size={48} />
      <VomoAvatarWidget avatar={picture} size={48} isCircle={false} />
    </div>
  ),
  'VomoAvatarWidget in frames': () => (
    <div className="flex gap-40 px-16 py-16">
      <VomoAvatarWidget avatar={picture} size={56} frame={{ icon: frame('royal', 'webp'), animationUrl: null }} />
      <VomoAvatarWidget
        avatar={picture}
        size={56}
        frame={{ icon: frame('royal', 'webp'), animationUrl: frame('moonlit', 'svga') }}
      />
      <VomoAvatarWidget avatar={null} gender={2} size={56} frame={{ icon: null, animationUrl: broken }} />
    </div>
  ),
  VomoMultipleUserAvatar: () => (
    <VomoMultipleUserAvatar
      users={[
        { avatar: picture, gender: 1 },
        { avatar: null, gender: 2 },
        { avatar: picture, gender: 1 },
      ]}
      size={30}
      overlap={10}
    />
  ),
  VomoUserIdWidget: () => (
    <div className="flex flex-wrap items-center gap-12">
      <VomoUserIdWidget id={71001} className="text-white/60 sp-14" showCopy />
      <VomoUserIdWidget id={71001} className="text-white/60 sp-12" />
      <VomoUserIdWidget id={888888} hasPrettyNo showCopy />
      <VomoUserIdWidget id={8888} hasPrettyNo />
      <div className="w-80">
        <VomoUserIdWidget id={123456789012345} hasPrettyNo showCopy />
      </div>
    </div>
  ),
  VomoMarqueeTagWidget: () => (
    <div className="flex flex-col gap-8">
      <VomoMarqueeTagWidget tags={user.tagPicInfos}>{user.nick}</VomoMarqueeTagWidget>
      <VomoMarqueeTagWidget tags={user.tagPicInfos} className="w-160">
        A nickname that needs more room
      </VomoMarqueeTagWidget>
    </div>
  ),
  VomoUserTagsWidget: () => <VomoUserTagsWidget user={user} />,
  'VomoUserTagsWidget without levels': () => <VomoUserTagsWidget user={newcomer} />,
  WarpUserTagsWidget: () => (
    <div className="w-190">
      <WarpUserTagsWidget user={user} showMedals showTagPictures />
    </div>
  ),
  'RichTextInput that mentions a user': () => {
    const [text, setText] = useState('@Ana Hello, where is @Ana? '.repeat(3))
    return (
      <RichTextInput
        value={text}
        onChanged={setText}
        pattern="@Ana"
        className="max-h-100 rounded-w-12 bg-white/10 p-12 sp-14"
        aria-label="Message"
      />
    )
  },
} satisfies Examples
