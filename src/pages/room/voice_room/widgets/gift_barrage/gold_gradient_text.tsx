const around = (distance: number, blur: number, color: string) =>
  [1, -1].flatMap((x) => [1, -1].map((y) => `${x * distance}px ${y * distance}px ${blur}px ${color}`)).join()

interface Props {
  children: string
  className: string
  /** Adds a grey shadow around the letters. */
  outline?: boolean
}

/** Text with a gradient from red to gold and a yellow glow. */
export const GoldGradientText = ({ children, className, outline }: Props) => (
  <span dir="ltr" className={`relative font-bold leading-none ${className}`}>
    <span
      className="text-[#ffe963]"
      style={{
        textShadow: [around(1, 3, '#ffe963'), outline && around(2, 5, 'rgb(128 128 128 / 60%)')].filter(Boolean).join(),
      }}
    >
      {children}
    </span>
    <span
      aria-hidden
      className="absolute inset-0 bg-linear-to-b from-[#f00] to-[#feca01] bg-clip-text text-transparent"
    >
      {children}
    </span>
  </span>
)
