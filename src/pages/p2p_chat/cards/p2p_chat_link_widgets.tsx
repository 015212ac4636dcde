import { texts } from '#/model/im/system_msg'
import { or, record, text } from '#/model/record'
import { GlobalTextDecoration } from '#/utils/global_text_decoration'
import { linkOpener } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { Card, CardPicture, type CardProps } from './card'

const routeUrl = or(text, '')

export class Contact extends record('Contact', { phone: or(text, ''), routeUrl }) {}
export class SharedBanner extends record('SharedBanner', { picMap: texts, titleMap: texts, routeUrl }) {}
export class OfficialNotice extends record('OfficialNotice', {
  picMap: texts,
  titleMap: texts,
  textMap: texts,
  routeUrl,
}) {}

export const P2PChatShareWhatsappWidget = ({ payload: { phone, routeUrl } }: CardProps<Contact>) => (
  <Card isActivity className="items-center gap-10 p-10" onTap={linkOpener(routeUrl)}>
    <AssetGenImage src="assets/images/activity_whatsapp.webp" className="size-50 shrink-0" />
    <span className="flex min-w-0 flex-col">
      <b>{tr('My WhatsApp')}</b>
      <span className="text-[#333]/60 sp-12">
        <bdi dir="ltr">{phone}</bdi>
      </span>
    </span>
  </Card>
)

export const P2PChatShareBannerWidget = ({ payload }: CardProps<SharedBanner>) => <Banner {...payload} />
export const P2PChatShareOfficialWidget = ({ payload }: CardProps<OfficialNotice>) => <Banner {...payload} />

/** A card with a picture, a title and a text in the user's language. A tap opens its link. */
function Banner({ picMap, titleMap, textMap, routeUrl }: SharedBanner & { textMap?: OfficialNotice['textMap'] }) {
  const [picture, title, body] = [picMap, titleMap, textMap].map(GlobalTextDecoration.toggleInfo)
  return (
    <Card isActivity className="min-h-20 w-233 flex-col p-10" onTap={linkOpener(routeUrl)}>
      {picture && <CardPicture src={picture} className="mb-10 h-62 w-full rounded-w-10" width={213} height={62} />}
      {title && <b dir="auto">{title}</b>}
      {body && (
        <span dir="auto" className="mt-4 text-[#333]/60 sp-12">
          {body}
        </span>
      )}
    </Card>
  )
}
