interface Props {
  countryCode: string | null | undefined
  className?: string
}

/** A country's flag, filling its box. */
export const VomoCountryWidget = ({ countryCode, className = '' }: Props) =>
  countryCode ? (
    <img
      alt={countryCode}
      src={`assets/flags/${countryCode.toLowerCase()}.webp`}
      className={`object-cover ${className}`}
    />
  ) : null
