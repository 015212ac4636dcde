import type { ImCustomMessageModel } from '#/model/common/im_custom_message'
import { CancelledError, overlay } from '#/overlay/overlay'
import { P2PChatPageRoute } from '#/router/routes'
import { CommonApi } from '#/services/api/common_api'
import { im } from '#/services/im/im'
import type { ImError, ImMessage, OfflinePush } from '#/services/im/im_sdk'
import { sizeOf, withFileName } from '#/services/im/local_picture'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { TrafficAwareOssUploader } from '#/services/traffic_stats/traffic_aware_oss_uploader'
import { makeTaskQueue } from '#/utils/async_tasks'
import { reportFailure } from '#/utils/report_failure'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'
import { P2PChatHistoryMsgList } from './p2p_chat_history_msg_list'

/**
 * A private chat with methods to send messages. Texts and cards are shown at once, and removed if they are rejected.
 * Pictures are shown only after moderation has approved them.
 */
export class P2PChatNewMsgList extends P2PChatHistoryMsgList {
  readonly #enqueue = makeTaskQueue()

  async sendTextMessage(text: string): Promise<void> {
    await this.#sendInOrder(im.create(this.targetUID, { type: 'text', text }), text)
  }

  /** Sends a card. Returns the message as sent or failed, or undefined if it was rejected. */
  sendCustomMessage(model: ImCustomMessageModel, desc: string): Promise<ImMessage | undefined> {
    return this.#sendInOrder(im.create(this.targetUID, { type: 'custom', data: JSON.stringify(model) }), desc)
  }

  /**
   * Uploads and checks a picture, then sends it in the background. Returns false only if the user has cancelled the
   * upload: then the remaining pictures shouldn't be sent either.
   */
  async sendImageMessage(chosen: File): Promise<boolean> {
    try {
      const picture = withFileName(await TrafficAwareOssUploader.prepared(chosen, SCENE))
      const { url } = await upLoadImageData(picture)
      if (await this.#isAllowed('img', url))
        this.#sendAndKeep(im.create(this.targetUID, { type: 'image', file: picture, ...(await sizeOf(picture)) }))
    } catch (error) {
      if (error instanceof CancelledError) return false
      reportFailure('file_upload_failed', SCENE, error, tr('Image upload failed, please try again'))
    }
    return true
  }

  /**
   * Sends a failed message again. A text is checked by moderation first. If it isn't approved, the message stays as
   * failed.
   */
  async resend(message: ImMessage): Promise<void> {
    this.add({ ...message, status: 'sending' })
    if (await this.#isApproved(message).catch(() => false)) this.#sendAndKeep({ ...message, status: 'sending' })
    else await im.postpone(message)
  }

  #isAllowed(type: 'text' | 'img', content: string) {
    return CommonApi.shumeiAudit(Number(this.targetUID), type, content)
  }

  /** Asks moderation about a text. Pictures were checked before their message was created, and cards aren't checked. */
  async #isApproved({ element }: ImMessage): Promise<boolean> {
    return element.type !== 'text' || this.#isAllowed('text', element.text)
  }

  /**
   * Shows a message and sends it after those written before, so that they arrive in order. A rejected message is
   * removed. If the check itself fails, the message stays as failed.
   */
  #sendInOrder(message: ImMessage, desc: string): Promise<ImMessage | undefined> {
    this.forgetOlder()
    this.add(message)
    const work = this.#enqueue(async () => {
      const isApproved = await this.#isApproved(message).catch(() => undefined)
      if (isApproved === undefined) {
        await im.postpone(message)
        return message
      }
      const sent = isApproved ? await this.#send(message, desc) : undefined
      if (sent) return sent
      await im.discard(message) // before the next line, because a page that is loading may still contain it
      this.remove(message.msgID)
      return undefined
    })
    return this.keepAliveDuring(work)
  }

  /** Sends a message. If it is rejected, it stays in the chat as failed. */
  #sendAndKeep(message: ImMessage) {
    this.add(message)
    const sent = this.#send(message, descriptionOf(message))
    void this.keepAliveDuring(sent.then((isSent) => isSent || this.change({ ...message, status: 'failed' })))
  }

  /** Sends a message and returns it. If it is rejected, shows the reason as a toast and returns undefined. */
  async #send(message: ImMessage, desc: string): Promise<ImMessage | undefined> {
    try {
      const sent = await im.send(message, pushOf(message, desc))
      this.change(sent)
      return sent
    } catch (error) {
      showToast((error as ImError).message)
      return undefined
    }
  }
}
export const p2PChatNewMsgListProvider = P2PChatNewMsgList.provider('p2PChatNewMsgListProvider')

/** Uploads a picture, so that moderation can check it. Rejects if the user cancels the upload. */
const upLoadImageData = (file: Blob) =>
  overlay.loadingWhile(TrafficAwareOssUploader.upload(file, SCENE, file.type.split('/')[1]))
const SCENE = 'p2p_chat_image_upload'

const descriptionOf = ({ element }: ImMessage) =>
  element.type === 'text' ? element.text : element.type === 'image' ? tr('[Image]') : tr('message')

const pushOf = ({ sender }: ImMessage, desc: string): OfflinePush => ({
  title: myUserInfoProvider().value?.userBaseInfo.nick ?? tr('message'),
  desc,
  ext: JSON.stringify({ jumpUrl: `vomo://${P2PChatPageRoute({ targetUID: sender, isOnRoom: false })}` }),
})
