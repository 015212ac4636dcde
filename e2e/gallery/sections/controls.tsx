import { useState } from 'react'
import { tr } from '#/utils/translate'
import { VomoCheckIcon } from '#/widgets/buttons/vomo_check_icon'
import { VomoCustomSwitch } from '#/widgets/buttons/vomo_custom_switch'
import { VomoGoldButton } from '#/widgets/buttons/vomo_gold_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoPictureButton } from '#/widgets/buttons/vomo_picture_button'
import { VomoSimpleDarkTextButton } from '#/widgets/buttons/vomo_simple_dark_text_button'
import { VomoSimpleLightTextButton } from '#/widgets/buttons/vomo_simple_light_text_button'
import { ignoreStrayTaps } from '#/widgets/ignore_stray_taps'
import { TabBar } from '#/widgets/tab_bar'
import { tap } from '#/widgets/tap'
import { VomoInputWidget } from '#/widgets/text/vomo_input_widget'
import { VomoMarqueeTextWidget } from '#/widgets/text/vomo_marquee_text_widget'
import { SearchBarWidget } from '#/widgets/text/vomo_search_bar_widget'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoGradientBorderBox } from '#/widgets/vomo_gradient_border_box'
import { VomoSimpleAppBar } from '#/widgets/vomo_simple_app_bar'
import type { Examples } from '../gallery'

const Switches = () => {
  const [value, setValue] = useState(true)
  return (
    <div className="flex items-center gap-16">
      <VomoCustomSwitch label={tr('Room Lock')} value={value} onChanged={setValue} />
      <VomoCustomSwitch
        label={tr('Room Lock')}
        value={!value}
        onChanged={() => setValue(!value)}
        className="bg-[#e0e2e5] text-black aria-checked:bg-gold"
      />
      <VomoCheckIcon selected={value} className="size-24" />
      <VomoCheckIcon selected={!value} className="size-24 text-white/30" />
    </div>
  )
}

const Tabs = () => {
  const [index, setIndex] = useState(0)
  return (
    <>
      <TabBar
        tabs={[tr('Party'), tr('Room')]}
        index={index}
        onIndexChange={setIndex}
        className="h-48 gap-16"
        tabClassName="h-full text-white/60 sp-14 aria-selected:font-bold aria-selected:text-white/90 aria-selected:sp-24"
        mark="h-7 w-32 rounded-full bg-main-primary"
      />
      <TabBar
        tabs={[tr('Wealth Level'), tr('Charm Level'), tr('Active Level'), tr('Room Lock'), tr('Tips')]}
        index={index}
        onIndexChange={setIndex}
        className="h-31 rounded-w-16 bg-black/50"
        tabClassName="h-full px-16 text-white/60 sp-14 aria-selected:text-on-gold"
        mark="size-full rounded-full bg-golden"
      />
    </>
  )
}

const Input = () => {
  const [text, setText] = useState('')
  return (
    <div className="rounded-w-16 bg-white/10 px-16 py-8">
      <VomoInputWidget value={text} onChanged={setText} placeholder={tr('Add bio')} className="sp-13" />
      <p className="text-end text-white/40 sp-12">{text.length}/200</p>
    </div>
  )
}

const Taps = () => {
  const [taps, setTaps] = useState('')
  const add = (name: string) => () => setTaps((taps) => `${taps} ${name}`)
  return (
    <div className="flex h-64 items-center gap-16 rounded-w-16 bg-white/10 px-16" {...tap(add('row'))}>
      <VomoSimpleDarkTextButton className="h-32 rounded-full bg-main-deep" onClick={add('button')}>
        button
      </VomoSimpleDarkTextButton>
      <b {...tap(add('mic'), { limit: [2, 3000], tip: tr('Too many operations, please try again later.') })}>mic</b>
      {taps}
    </div>
  )
}

const Price = () => {
  const [taps, setTaps] = useState(0)
  return (
    <div className="h-48 overflow-y-auto rounded-w-16 bg-white/10">
      <button ref={ignoreStrayTaps} className="my-36 h-40 w-full sp-14" onClick={() => setTaps(taps + 1)}>
        Paid: {taps}
      </button>
    </div>
  )
}

const name = 'أحمد Ahmed the First of his Name, King of the Night'

const more = <VomoIconButton icon="assets/images/ic_more_dot_white.webp" label={tr('More')} className="size-36" />

export default {
  VomoSimpleAppBar: () => (
    <div className="-mx-16 flex flex-col gap-8">
      <VomoSimpleAppBar titleStr={tr('Wealth Level')} />
      <VomoSimpleAppBar
        titleStr={tr('Wealth Level')}
        actions={
          <>
            {more}
            {more}
          </>
        }
        noNeedBg
      />
      <VomoSimpleAppBar titleStr={name} actions={more} />
    </div>
  ),
  Buttons: () => (
    <div className="flex flex-wrap gap-16">
      <VomoGoldButton>{tr('Next')}</VomoGoldButton>
      <VomoGoldButton disabled>{tr('Next')}</VomoGoldButton>
      <VomoPictureButton picture="assets/images/pk_start_btn_bg.webp" className="h-48 w-311 sp-16">
        {tr('Start PK')}
      </VomoPictureButton>
      <VomoSimpleDarkTextButton className="h-48 w-115 rounded-w-24 bg-main-deep">{tr('OK')}</VomoSimpleDarkTextButton>
      <VomoSimpleLightTextButton className="h-48 w-115 rounded-w-24 bg-widget-background text-black/60">
        {tr('Cancel')}
      </VomoSimpleLightTextButton>
    </div>
  ),
  'tap: only the innermost element handles it': Taps,
  'ignoreStrayTaps: a tap counts only if the button was there before': Price,
  'Switches and ticks': Switches,
  TabBar: Tabs,
  VomoInputWidget: Input,
  SearchBarWidget: () => (
    <>
      <SearchBarWidget hint={tr('Search user name/ID')} />
      <SearchBarWidget digits={10} className="h-44 bg-main-gray text-black" />
    </>
  ),
  VomoNikeTextWidget: () => (
    <div className="flex flex-col font-semibold sp-16">
      {['#FFFF0000,#FF4D7CFF', '#FFC33D', '', 'nonsense'].map((colors) => (
        <VomoNikeTextWidget key={colors} colors={colors} className="w-200 truncate">
          {name}
        </VomoNikeTextWidget>
      ))}
      <VomoNikeTextWidget colors="" className="w-200 truncate">
        Ahmed the First of his Name!
      </VomoNikeTextWidget>
      <VomoNikeTextWidget colors="" className="w-200 truncate">
        Ahmed!
      </VomoNikeTextWidget>
    </div>
  ),
  VomoMarqueeTextWidget: () => (
    <>
      <VomoMarqueeTextWidget className="w-160 bg-white/10 sp-14">{name}</VomoMarqueeTextWidget>
      <VomoMarqueeTextWidget className="w-160 bg-white/10 sp-14">Ahmed</VomoMarqueeTextWidget>
    </>
  ),
  VomoGradientBorderBox: () => (
    <VomoGradientBorderBox
      className="flex h-32 w-96 items-center justify-center rounded-full sp-12"
      line="-inset-[0.5px] bg-linear-to-r from-pink-500 to-sky-500 p-[1px]"
    >
      15 min
    </VomoGradientBorderBox>
  ),
} satisfies Examples
