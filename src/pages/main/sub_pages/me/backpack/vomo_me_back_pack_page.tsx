import { useState } from 'react'
import { DressUpType, dressUpTabs } from '#/model/me/dress_up_type'
import { DressUpTabBar } from '#/pages/main/sub_pages/me/store/dress_up_tab_bar'
import { useChosen } from '#/pages/main/sub_pages/me/store/use_chosen'
import { VomoItemWidget } from '#/pages/main/sub_pages/me/store/vomo_item_widget'
import { isScene } from '#/pages/main/sub_pages/me/store/worn_preview'
import { router } from '#/router/app_router'
import { VomoStorePageRoute } from '#/router/routes'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { isWorn, meBackPackDataProvider, meBackPackGiftsProvider } from './me_back_pack_data'
import { remainingTimeOf } from './remaining_time_of'
import { VomoMeBackPackTopGiftWidget } from './vomo_me_back_pack_top_gift_widget'
import { WearButtons } from './wear_buttons'

const tabs = [[DressUpType.gift, 'Gifts'] as const, ...dressUpTabs]

/** Page with everything that the user owns: gifts to send, and items to wear. */
export function VomoMeBackPackPage({ initialIndex }: { initialIndex: number }) {
  const [index, setIndex] = useState(tabs[initialIndex] ? initialIndex : 0)
  const [type] = tabs[index]!
  /** Id of the chosen item in each tab, by the type of the tab. */
  const [chosen, setChosen] = useState<Readonly<Record<number, number | undefined>>>({})
  const choose = (id?: number) => setChosen((before) => ({ ...before, [type]: id }))
  return (
    <VomoCommonBGView>
      <AssetGenImage src="assets/images/ic_backpack_top_bg.webp" className="absolute inset-x-0 top-0 w-full" />
      <VomoSimpleAppBar
        titleStr={tr('Backpack')}
        noNeedBg
        actions={
          <button className="reach px-6 text-white/80 sp-14" onClick={() => router.push(VomoStorePageRoute())}>
            {tr('Store')}
          </button>
        }
      />
      <VomoMeBackPackTopGiftWidget type={type} chosen={chosen[type]} />
      <div
        className="relative flex min-h-0 grow flex-col rounded-t-w-16 bg-cover"
        style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
      >
        <DressUpTabBar tabs={tabs.map(([, title]) => tr(title))} index={index} onIndexChange={setIndex} />
        <TabPager index={index} onIndexChange={setIndex}>
          {tabs.map(([type]) =>
            type === DressUpType.gift ? (
              <Gifts key={type} chosen={chosen[type]} onChoose={choose} />
            ) : (
              <Props key={type} type={type} chosen={chosen[type]} onChoose={choose} />
            ),
          )}
        </TabPager>
        {type !== DressUpType.gift && <WearButtons type={type} chosen={chosen[type]} onDone={choose} />}
      </div>
    </VomoCommonBGView>
  )
}

interface TabProps {
  chosen: number | undefined
  onChoose: (id: number) => void
}
const grid = 'grid grid-cols-3 gap-4 px-10'

function Gifts({ chosen, onChoose }: TabProps) {
  const gifts = meBackPackGiftsProvider()
  const selected = useChosen(gifts, chosen)
  return (
    <VomoListView list={gifts} className={grid}>
      {(gift) => (
        <VomoItemWidget
          icon={gift.icon}
          name={gift.giftName}
          isSelected={gift === selected}
          isScene={false}
          onTap={() => onChoose(gift.giftId)}
        >
          <bdi className="text-white/60">x{gift.amount}</bdi>
        </VomoItemWidget>
      )}
    </VomoListView>
  )
}

function Props({ type, chosen, onChoose }: TabProps & { type: DressUpType }) {
  const props = meBackPackDataProvider(type)
  const selected = useChosen(props, chosen)
  return (
    <VomoListView list={props} className={grid}>
      {(prop) => (
        <VomoItemWidget
          icon={prop.icon}
          name={prop.name}
          isSelected={prop === selected}
          isScene={isScene(type)}
          onTap={() => onChoose(prop.id)}
          mark={
            isWorn(prop) && (
              <span className="rounded-full bg-linear-to-r from-[#eeb32b] via-[#a96312] to-[#923918] px-8 py-2">
                {tr('Wearing')}
              </span>
            )
          }
        >
          <span className="truncate text-white/60">{remainingTimeOf(prop)}</span>
        </VomoItemWidget>
      )}
    </VomoListView>
  )
}
