import { type ReactNode, useRef } from 'react'
import { ACTIVITY } from '#/pages/main/sub_pages/dynamic/detail_page_route'
import { showMomentActions } from '#/pages/main/sub_pages/dynamic/moment_actions'
import { ReportPage } from '#/pages/main/sub_pages/dynamic/report_page'
import { router } from '#/router/app_router'
import { isMe } from '#/services/state_manager/authentication_state'
import type { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { afterPaint } from '#/utils/after_paint'
import { scrollBehavior } from '#/utils/motion'
import { type Text, tr } from '#/utils/translate'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { CommentBar } from './comment_bar'

interface Moment {
  readonly id: number
  readonly uid: number
  readonly label?: number | null
}

interface Props<M extends Moment> {
  moment: AsyncStateObject<M>
  hint: Text
  /** Publishes a comment on the post, and resolves to true if that was done. */
  onSend: (text: string) => Promise<boolean>
  /** Called when the user has deleted the post, or has hidden all posts of its author. */
  onGone: () => void
  children: (moment: M, isMine: boolean) => ReactNode
}

/** Layout of a post's page, with a menu of actions at the top and a field for comments at the bottom. */
export function DetailFrame<M extends Moment>({ moment, hint, onSend, onGone, children }: Props<M>) {
  const { value } = useWatch(moment)
  const isMine = isMe(value?.uid)
  const list = useRef<HTMLDivElement>(null)
  const send = async (text: string) => {
    const isSent = await onSend(text)
    if (isSent) await afterPaint(1)
    const comments = isSent ? [...list.current!.querySelectorAll('li')] : []
    comments
      .findLast(({ textContent }) => textContent.includes(text))
      ?.scrollIntoView({ block: 'center', behavior: scrollBehavior() })
    return isSent
  }
  const onReport = () => void router.push(<ReportPage id={value!.id} targetUid={value!.uid} />)
  return (
    <VomoCommonBGView>
      <VomoSimpleAppBar
        titleStr={tr(value?.label === ACTIVITY ? 'Party Detail' : 'Dynamic details')}
        actions={
          <VomoIconButton
            icon="assets/images/page_detail_more.png"
            label={tr('More')}
            className="me-6 size-30"
            onClick={() => value && showMomentActions({ moment: value, isMine, onGone, onReport })}
          />
        }
      />
      <div ref={list} className="flex min-h-0 grow flex-col overflow-y-auto px-16 py-12">
        <Loaded of={moment}>{(value) => children(value, isMine)}</Loaded>
      </div>
      {value && <CommentBar id={value.id} hint={hint} onSend={send} />}
    </VomoCommonBGView>
  )
}
