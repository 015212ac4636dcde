/*
 * Shows the flag picture for a country code, and that of `SA` if the code is missing. A picture
 * that fails to load becomes invisible but keeps its room.
 */
import { alpha2Of } from '../model/country/alpha2_of'

interface Props {
  countryCode: string | null | undefined
  className?: string
}

/** A country's flag. */
export function VomoCountryWidget({ countryCode, className = 'h-18 w-27 rounded-w-4' }: Props) {
  const code = alpha2Of(countryCode ?? 'SA')
  // The key creates a new `img` for each code. Otherwise the class `invisible`, added after a
  // failure, would also hide the next flag.
  return (
    <img
      key={code}
      alt={code}
      src={`assets/flags/${code.toLowerCase()}.webp`}
      className={`shrink-0 object-cover ${className}`}
      onError={({ currentTarget }) => currentTarget.classList.add('invisible')}
    />
  )
}
