import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoTagLvWidget } from '#/widgets/user/vomo_level'
import { VomoLevelIconWidget } from '#/widgets/user/vomo_level_icon'
import { VomoCharmIcon, VomoWealthIcon } from '#/widgets/user/vomo_wealth_icon'
import { VomoCurrencyIcon } from '#/widgets/vomo_currency_icon'
import { VomoUnreadCountWidget } from '#/widgets/vomo_unread_count_widget'
import type { Examples } from '../gallery'

const icon = 'assets/images/coins_gold_icon.webp'

export default {
  VomoUnreadCountWidget: () => (
    <div className="flex gap-8">
      {[0, 1, 12, 99, 100].map((count) => (
        <VomoUnreadCountWidget key={count} count={count} />
      ))}
    </div>
  ),
  VomoCurrencyIcon: () => (
    <div className="flex gap-8">
      {[1, 2, 3, 4, 5].map((currency) => (
        <VomoCurrencyIcon key={currency} size={24} currency={currency} />
      ))}
    </div>
  ),
  VomoCountryWidget: () => (
    <div className="flex gap-8">
      {['SA', 'tr', 'IDN', null].map((code) => (
        <VomoCountryWidget key={code} countryCode={code} />
      ))}
      <VomoCountryWidget countryCode="GB" className="h-36 w-48 rounded-w-6" />
    </div>
  ),
  VomoGenderIcon: () => (
    <div className="flex gap-8">
      {[1, 2, 0].map((gender) => (
        <VomoGenderIcon key={gender} gender={gender} size={16} />
      ))}
    </div>
  ),
  VomoTagLvWidget: () => (
    <div className="flex gap-8">
      <VomoTagLvWidget type="avtive" level={3} icon={icon} />
      <VomoTagLvWidget type="charm" level={12} icon={icon} />
      <VomoTagLvWidget type="wealth" level={null} icon={null} />
      <VomoTagLvWidget type="wealth" level={120} icon={icon} height={24} />
    </div>
  ),
  VomoLevelIconWidget: () => (
    <div className="flex">
      <VomoLevelIconWidget
        level={{ activeLevel: 3, activeLevelIcon: icon, wealthLevel: 8, wealthLevelIcon: icon, charmLevel: 5 }}
        aristocracyIcon="assets/images/aristocracy_icon.webp"
        aristocracyIconHeight={18}
        spacing={4}
      />
    </div>
  ),
  'VomoWealthIcon and VomoCharmIcon': () => (
    <div className="flex items-center">
      <VomoWealthIcon icon={icon} level={45} size={14} />
      <VomoCharmIcon icon={icon} level={45} size={14} />
      <VomoWealthIcon icon={icon} level={45} size={20} />
      <VomoCharmIcon icon={icon} level={45} size={20} />
      <VomoCharmIcon icon={icon} level={null} size={20} />
    </div>
  ),
} satisfies Examples
