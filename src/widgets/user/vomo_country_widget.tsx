import { alpha2Of } from '#/model/country/alpha2_of'

interface Props {
  countryCode: string | null | undefined
  className?: string
}

/**
 * Flag of a country. If `countryCode` is missing, it is the flag of Saudi Arabia. For an unknown code, it is invisible.
 */
export function VomoCountryWidget({ countryCode, className = 'h-18 w-27 rounded-w-4' }: Props) {
  const code = alpha2Of(countryCode ?? 'SA')
  return (
    <img
      key={code}
      alt=""
      src={`assets/flags/${code.toLowerCase()}.webp`}
      className={`shrink-0 object-cover outline-1 outline-black/10 -outline-offset-1 ${className}`}
      onError={({ currentTarget }) => currentTarget.classList.add('invisible')}
    />
  )
}
