import { useState } from 'react'
import { AristocracyType, type SendAristocracyVO } from '#/model/me/aristocracy'
import { overlay } from '#/overlay/overlay'
import { VomoSendFriendDialog } from '#/pages/main/sub_pages/me/wallet/vomo_send_friend_dialog'
import { act, confirmOutcome } from '#/services/actions'
import { CommonApi } from '#/services/api/common_api'
import { AsyncStateObject } from '#/state/state_object'
import { useWatch } from '#/state/use_state_object'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoDialogIcon } from '#/widgets/dialogs/vomo_dialog_icon'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { VomoSlidingUpWidget } from '#/widgets/dialogs/vomo_sliding_up_widget'
import { Loaded } from '#/widgets/list_view/loaded'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoGradientBorderBox } from '#/widgets/vomo_gradient_border_box'
import { colorsOf } from './grade_look'

/** Noble grades that the signed-in user can give to other users, and how many of each they have given today. */
export class RewardData extends AsyncStateObject<readonly SendAristocracyVO[]> {
  async build(): Promise<readonly SendAristocracyVO[]> {
    return (await CommonApi.getAristocracyGiftInfo()).infos
  }

  /**
   * Gives a noble grade to a user, and returns whether that was done. If the response was lost, it compares the number
   * of given grades with the number before.
   */
  async give(aristocracyId: number, uid: number): Promise<boolean> {
    const count = async () => {
      this.invalidate()
      return (
        (await this.keepAliveDuring(this.future)).find((reward) => reward.aristocracyId === aristocracyId)?.sendCount ??
        0
      )
    }
    const before = await count()
    return confirmOutcome(CommonApi.aristocracyGive(aristocracyId, uid), async () => (await count()) > before)
  }
}
export const rewardDataProvider = RewardData.provider('rewardDataProvider')

const leftOf = ({ limitCount, sendCount }: SendAristocracyVO) => limitCount - sendCount

/** Dialog where a king or emperor gives noble grades to any other users. Each grade has a daily limit. */
export const VomoRewardDialog = {
  show: () => void overlay.show((close) => <RewardWidget close={close} />, { alignment: 'bottom' }),
}

function RewardWidget({ close }: { close: () => void }) {
  const rewards = useWatch(rewardDataProvider())
  const [chosen, choose] = useState<number>()
  const reward = rewards.value?.find(({ aristocracyId }) => aristocracyId === chosen)

  const next = () => {
    if (!reward) return
    if (leftOf(reward) <= 0)
      return void VomoGeneralDialog.ask({
        headline: tr('The benefits can no longer be used, please come back tomorrow'),
        confirm: tr('OK'),
        cancel: '',
      })
    void VomoSendFriendDialog.show({
      title: tr('Send to friend'),
      async send({ uid }) {
        const give = (...gift: [number, number]) => rewardDataProvider().give(...gift)
        const isDone = await act('reward', [reward.aristocracyId, uid], give, { done: tr('Successful') })
        if (isDone) close()
        return isDone
      },
    })
  }
  return (
    <VomoSlidingUpWidget
      className="relative flex h-[min(calc(572*var(--w)),90cqh)] flex-col rounded-t-w-24 bg-[#191410] pb-safe text-white"
      onPanelClosed={close}
    >
      <AssetGenImage
        src="assets/images/aristocracy_emperor_top_bg.webp"
        className="pointer-events-none absolute top-0 w-full"
      />
      <VomoDialogIcon className="relative my-10 w-32 bg-white/10" />
      <h2 className="relative shrink-0 text-center font-semibold text-gold sp-15">{tr('Reward others as nobles')}</h2>
      <div className="relative flex min-h-0 grow touch-pan-y flex-col overflow-y-auto">
        <Loaded of={rewardDataProvider()}>
          {(rewards) => (
            <ul className="grid grid-cols-2 gap-12 p-16" style={colorsOf(AristocracyType.emperor)}>
              {rewards.map((reward) => (
                <Reward
                  key={reward.aristocracyId}
                  reward={reward}
                  isChosen={reward.aristocracyId === chosen}
                  onChoose={() => choose(reward.aristocracyId)}
                />
              ))}
            </ul>
          )}
        </Loaded>
      </div>
      <VomoGoldButton className="mx-auto mt-12 mb-24 h-56 shrink-0" disabled={!reward} onClick={next}>
        {tr('Next')}
      </VomoGoldButton>
    </VomoSlidingUpWidget>
  )
}

interface RewardProps {
  reward: SendAristocracyVO
  isChosen: boolean
  onChoose: () => void
}

function Reward({ reward, isChosen, onChoose }: RewardProps) {
  const { icon, enName, arName, day } = reward
  const left = leftOf(reward)
  return (
    <li>
      <button aria-pressed={isChosen} disabled={left <= 0} className="w-full rounded-w-20" onClick={onChoose}>
        <VomoGradientBorderBox
          className={`flex aspect-164/179 flex-col items-center justify-center rounded-w-20 ${isChosen ? 'bg-[#261d13]' : 'bg-white/5'}`}
          line={`inset-0 p-1 ${isChosen ? 'bg-[#987e60]' : 'bg-linear-to-b from-[#987e60]/70 to-transparent'}`}
        >
          <span className={left <= 0 ? 'opacity-50' : ''}>
            <VomoNetworkImage src={icon} size={88} fit="contain" />
          </span>
          <b className="mt-4 text-gold-light sp-13">{GlobalTextDecoration.toggle(arName, enName)}</b>
          <span className="mt-5 text-white/60 sp-10">
            {tr('{} days', day)}/{tr('{} person', left)}
          </span>
          {isChosen && <AssetGenImage src="assets/images/select.webp" className="absolute top-10 right-10 size-20" />}
        </VomoGradientBorderBox>
      </button>
    </li>
  )
}
