/** Three-letter codes whose two-letter code consists of their first and third letter. */
const byThird =
  'ABW AGO AND ARE ARM ATG AUT BDI BGD BHS BLZ BRB BRN CAF CHL CHN COD COG COK CPV CUW DNK ESH FLK FRO FSM GIN GLP GNQ GRD GRL GUF GUY IRQ JAM KAZ KOR LBR LBY MAF MDG MDV MEX MLT MNE MNP MOZ MTQ NIU PAK PCN PLW PNG POL PRT PRY PYF SEN SLB SLV SUR SVK SWE SWZ SYC TCD TKM TUN TUR TUV URY WLF'
/** Three-letter codes with an irregular two-letter code, which follows directly. */
const irregular =
  'ALAAX ATAAQ ATFTF BENBJ BESBQ BIHBA BLRBY COMKM CYMKY ESTEE GNBGW IRLIE ISRIL MACMO MYTYT PRKKP SGSGS SPMPM SRBRS SVNSI UKRUA'

/** Converts a country code with two or three letters to the one with two letters. */
export function alpha2Of(code: string): string {
  const upper = code.toUpperCase()
  if (upper.length !== 3) return upper
  const other = irregular.split(' ').find((pair) => pair.startsWith(upper))
  return other?.slice(3) ?? upper[0]! + upper[byThird.includes(upper) ? 2 : 1]!
}
