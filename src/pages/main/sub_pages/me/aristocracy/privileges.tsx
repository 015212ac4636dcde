import type { PrivilegesModel } from '../../../../../model/me/aristocracy'
import type { PrivilegeInfoVO } from '../../../../../model/me/vip'
import { VomoNetworkImage } from '../../../../../widgets/network_image'

export type Privilege = PrivilegesModel | PrivilegeInfoVO

interface Props {
  of: readonly Privilege[]
  onTap: (privilege: Privilege) => void
}

/** What a rank brings. The privileges of higher ranks are paler. */
export const Privileges = ({ of, onTap }: Props) => (
  <ul className="grid w-full grid-cols-3 gap-y-16 px-12">
    {of.map((privilege) => (
      <li key={privilege.id} className={`flex ${privilege.status === 0 ? '' : 'opacity-50'}`}>
        <button
          className="flex min-w-0 grow flex-col items-center gap-4 px-4 text-center"
          onClick={() => onTap(privilege)}
        >
          <VomoNetworkImage src={privilege.iconUrl} size={56} error="assets/images/header_placeholder.webp" />
          <span className="mt-4 line-clamp-2 font-semibold text-white/80 leading-tight sp-12">{privilege.name}</span>
          {privilege.describe !== privilege.name && (
            <span className="line-clamp-2 text-white/60 leading-tight sp-10">{privilege.describe}</span>
          )}
        </button>
      </li>
    ))}
  </ul>
)
