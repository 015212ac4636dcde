import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { tr } from '#/utils/translate'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { TabBar } from '#/widgets/tab_bar'
import { DynamicListPage } from './dynamic_list_page'

/** Page with the signed-in user's own posts, each with the status of its review. */
export function DynamicPostListPage(_: { index?: number }) {
  return (
    <div
      className="flex size-full flex-col bg-cover bg-page text-white"
      style={{ backgroundImage: 'url(assets/images/common_header_bg.webp)' }}
    >
      <header className="grid shrink-0 grid-cols-[1fr_auto_1fr] items-center px-10 pt-safe">
        <VomoBackButton className="my-10 size-36" />
        <TabBar
          tabs={[tr('My')]}
          index={0}
          onIndexChange={() => {}}
          className="h-35 rounded-full bg-black/20"
          tabClassName="h-full min-w-80 px-12 font-semibold text-on-gold sp-14"
          mark="size-full rounded-full bg-golden"
        />
      </header>
      <DynamicListPage targetUid={authenticationUIDProvider().value ?? 0} />
    </div>
  )
}
