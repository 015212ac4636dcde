import type { ReactNode } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { VomoNormalTagWidget } from './vomo_normal_tag_widget'

interface Props {
  tags: BaseUserInfo['tagPicInfos'] | undefined
  className?: string
  /** The nickname. */
  children: ReactNode
}

/** Nickname of a user and their certificates, in one line. The line moves if it is too long for its box. */
export const VomoMarqueeTagWidget = ({ tags, className = '', children }: Props) => (
  <VomoMarqueeTextWidget className={className}>
    <span className="flex items-center gap-4">
      {children}
      {tags?.map(({ tagPic }) => (
        <VomoNormalTagWidget key={tagPic} icon={tagPic} />
      ))}
    </span>
  </VomoMarqueeTextWidget>
)
