import type { AristocracyMsgModel } from '#/model/im/system_msg'
import { trName } from '#/utils/global_text_decoration'
import { linkOpener } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { GrantedThing, MessageTitle, SystemMessageCard } from './system_message_card'

/** Message about a noble title that the user has received or can renew. */
export function VomoAristocracyMsgStyle({ message, timeText }: { message: AristocracyMsgModel; timeText: string }) {
  const { type, titleMap, textMap, remarkMap, linkUrl, sendUserNo } = message
  const { iconUrl, day, nameMap } = message.aristocracyInfo
  const granted = { days: day, name: trName(nameMap) }
  const content = {
    1: { html: trName(textMap), isRenewable: true },
    2: { text: tr('Send from: {}', sendUserNo ?? 0), ...granted },
    3: { text: trName(remarkMap), ...granted },
  }[type]
  if (!content) return null
  return (
    <SystemMessageCard timeText={timeText} onTap={linkOpener(linkUrl)} isCardOnly>
      <MessageTitle className="text-center">{trName(titleMap)}</MessageTitle>
      <GrantedThing picture={iconUrl} {...content} />
    </SystemMessageCard>
  )
}
