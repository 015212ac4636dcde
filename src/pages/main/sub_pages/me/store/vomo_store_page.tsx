import { useEffect, useState } from 'react'
import { formatNumberToThousands } from '#/extension/ex_int'
import { DigitalCurrency } from '#/model/common/digital_currency'
import { type DressUpType, dressUpTabs } from '#/model/me/dress_up_type'
import { router } from '#/router/app_router'
import { MeBackPackPageRoute } from '#/router/routes'
import { storeNewInfoProvider } from '#/services/payment/store_new_info'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { TabPager } from '#/widgets/tab_pager'
import { VomoCommonBGView } from '#/widgets/vomo_common_bg_view'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import { DressUpTabBar } from './dress_up_tab_bar'
import { PropShowcase } from './prop_showcase'
import { showPropPreview } from './show_prop_preview'
import { useChosen } from './use_chosen'
import { VomoItemWidget } from './vomo_item_widget'
import { vomoStoreDataProvider } from './vomo_store_data'
import { VomoStorePayAlter } from './vomo_store_pay_alter'
import { isScene } from './worn_preview'

/** Store where users buy items such as avatar frames and vehicles, for themselves or as presents. */
export function VomoStorePage() {
  const [index, setIndex] = useState(0)
  const [type] = dressUpTabs[index]!
  /** Id of the chosen item in each tab, by the type of the tab. */
  const [chosen, choose] = useState<Readonly<Record<number, number>>>({})
  const news = useWatch(storeNewInfoProvider()).value
  useEffect(() => () => storeNewInfoProvider.existing()?.invalidate(), [index])

  const goods = vomoStoreDataProvider(type)
  const item = useChosen(goods, chosen[type])
  return (
    <VomoCommonBGView>
      <AssetGenImage src="assets/images/ic_backpack_top_bg.webp" className="absolute inset-x-0 top-0 w-full" />
      <VomoSimpleAppBar
        titleStr={tr('Store')}
        noNeedBg
        actions={
          <button
            className="reach px-6 text-white/80 sp-14"
            onClick={() => router.push(MeBackPackPageRoute({ initialIndex: index + 1 }))}
          >
            {tr('Backpack')}
          </button>
        }
      />
      <PropShowcase key={type} type={type} prop={item} />
      <div
        className="relative flex min-h-0 grow flex-col rounded-t-w-16 bg-cover"
        style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
      >
        <DressUpTabBar
          tabs={dressUpTabs.map(([type, title]) => (
            <span key={type} className="relative">
              {tr(title)}
              {news?.get(type) && <i className="absolute -end-8 top-0 size-6 rounded-full bg-badge" />}
            </span>
          ))}
          index={index}
          onIndexChange={setIndex}
        />
        <TabPager index={index} onIndexChange={setIndex}>
          {dressUpTabs.map(([type]) => (
            <Goods
              key={type}
              type={type}
              chosen={chosen[type]}
              onChoose={(id) => choose((before) => ({ ...before, [type]: id }))}
            />
          ))}
        </TabPager>
      </div>
      {/* This bar keeps its height while another tab loads, so that the list doesn't move. */}
      <div className="shrink-0 bg-linear-to-br from-[#4a3514] via-[#6e4f1e] to-[#5a3f16] pb-safe">
        <div className="flex h-72 items-center gap-6 px-16">
          {item && <VomoStorePayAlter key={item.id} goods={goods} item={item} />}
        </div>
      </div>
    </VomoCommonBGView>
  )
}

interface GoodsProps {
  type: DressUpType
  chosen: number | undefined
  onChoose: (id: number) => void
}

function Goods({ type, chosen, onChoose }: GoodsProps) {
  const goods = vomoStoreDataProvider(type)
  const selected = useChosen(goods, chosen)
  return (
    <VomoListView list={goods} className="grid grid-cols-3 gap-8 px-12">
      {(item) => (
        <VomoItemWidget
          icon={item.icon}
          name={item.name}
          isSelected={item === selected}
          isScene={isScene(type)}
          onTap={() => onChoose(item.id)}
          onPreview={() => showPropPreview(type, item)}
          mark={
            item.markNewProduct === 1 && (
              <span className="rounded-full bg-badge px-6 py-2 font-medium">{tr('New')}</span>
            )
          }
        >
          {item.priceList[0] && (
            <>
              <VomoCurrencyIcon currency={DigitalCurrency.coins} size={14} />
              <bdi className="font-semibold text-[#fd9215]">{formatNumberToThousands(item.priceList[0].price)}</bdi>
            </>
          )}
        </VomoItemWidget>
      )}
    </VomoListView>
  )
}
