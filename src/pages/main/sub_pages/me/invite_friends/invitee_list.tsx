import { type ReactNode, useState } from 'react'
import type { InviteInfo } from '#/model/me/invite'
import { openUser } from '#/utils/links/open_user'
import type { PagingController } from '#/widgets/list_view/paging_controller'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { tap } from '#/widgets/tap'
import { SearchBarWidget } from '#/widgets/text/vomo_search_bar_widget'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  /** Returns the list of friends whose user number contains the search key. */
  listOf: (searchKey: string) => PagingController<InviteInfo>
  /** Renders the details of a friend, below their name. */
  children: (record: InviteInfo) => ReactNode
}

/** Friends whom the user has invited, with a search by user number. */
export function InviteeList({ listOf, children }: Props) {
  const [searchKey, setSearchKey] = useState('')
  return (
    <>
      <SearchBarWidget
        digits={10}
        className="mt-16 mb-8 h-44 bg-main-gray text-black"
        onChanged={(text) => text || setSearchKey('')}
        onSubmitted={setSearchKey}
      />
      <VomoListView key={searchKey} list={listOf(searchKey)} className="pb-safe">
        {(record) => (
          <div
            {...(record.invitedUid && tap(() => openUser(record.invitedUid!)))}
            className="flex gap-16 border-b-[0.5px] border-white/10 p-16"
          >
            <VomoAvatarWidget avatar={record.avatar} size={60} />
            <div className="flex min-w-0 grow flex-col items-start gap-8">
              <span dir="auto" className="max-w-full truncate font-semibold sp-14">
                {record.invitedNick}
              </span>
              {children(record)}
            </div>
          </div>
        )}
      </VomoListView>
    </>
  )
}
