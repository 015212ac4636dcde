import { VomoCountryWidget } from '../../../src/widgets/vomo_country_widget'
import type { Examples } from '../gallery'

export default {
  'Country flags': () => (
    <div className="flex gap-8">
      {['SA', 'tr', 'ID', 'GB'].map((code) => (
        <VomoCountryWidget key={code} countryCode={code} className="h-18 w-27 rounded-w-4" />
      ))}
    </div>
  ),
} satisfies Examples
