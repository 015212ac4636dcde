import type { PrivilegesModel } from '#/model/me/aristocracy'
import type { PrivilegeInfoVO } from '#/model/me/vip'
import { VomoNetworkImage } from '#/widgets/network_image'

export type Privilege = PrivilegesModel | PrivilegeInfoVO

interface Props {
  of: readonly Privilege[]
  onTap: (privilege: Privilege) => void
}

/**
 * Grid with all privileges of the nobility or of VIP. Those that the shown grade or level doesn't include are paler.
 */
export const PrivilegeGrid = ({ of, onTap }: Props) => (
  <ul className="grid w-full grid-cols-3 gap-y-16 px-12">
    {of.map((privilege) => (
      <li key={privilege.id} className={`grid ${privilege.status === 0 ? '' : 'opacity-60'}`}>
        <VomoPrivilegeWidget privilege={privilege} onTap={() => onTap(privilege)} />
      </li>
    ))}
  </ul>
)

interface TileProps {
  privilege: Privilege
  onTap: () => void
}

const VomoPrivilegeWidget = ({ privilege: { name, iconUrl, describe }, onTap }: TileProps) => (
  <button className="flex min-w-0 flex-col items-center gap-4 wrap-anywhere px-4 text-center" onClick={onTap}>
    <VomoNetworkImage src={iconUrl} size={56} error="assets/images/header_placeholder.webp" />
    <span className="mt-4 line-clamp-2 font-semibold text-white/80 leading-tight sp-12">{name}</span>
    {describe !== name && <span className="line-clamp-2 text-white/60 leading-tight sp-10">{describe}</span>}
  </button>
)
