/*
 * Turns the user's list of certificates into a row that wraps, with an icon and a name for each
 * entry. The length is made a boolean first, because React would print a length of 0 as text. A
 * missing list renders nothing either.
 */
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { colorFromString } from '#/styles/vomo_colors'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  user: Pick<BaseUserInfo, 'userIdentityAuthenticationList'>
  /** Class for the size of the texts. */
  className?: string
}

/** Identity certificates of a user, such as "Official host", each in its own colour. */
export const VomoCertificatesWidget = ({ user, className = 'sp-10' }: Props) =>
  !!user.userIdentityAuthenticationList?.length && (
    <div className={`flex max-w-full flex-wrap gap-6 ${className}`}>
      {user.userIdentityAuthenticationList.map((certificate, i) => {
        // The name comes in four languages. `GlobalTextDecoration.toggle` gets all of them and
        // returns the one to show.
        const { idCardNameAr, idCardNameEn, idCardNameTr, idCardNameId } = certificate
        // White is used if `colorFromString` finds no colour. The same value colours the name and
        // the disc behind the icon, so the two match.
        const color = colorFromString(certificate.idCardNameColor ?? '') ?? 'white'
        return (
          <span key={i} className="flex min-w-0 items-center gap-5" style={{ color }}>
            <span className="shrink-0 rounded-full" style={{ background: color }}>
              <AssetGenImage src="assets/images/ic_user_Identity_authentication.png" className="size-[1.4em]" />
            </span>
            <span dir="auto" className="truncate">
              {GlobalTextDecoration.toggle(idCardNameAr, idCardNameEn, { tr: idCardNameTr, id: idCardNameId })}
            </span>
          </span>
        )
      })}
    </div>
  )
