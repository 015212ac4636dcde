import { HomeListModel } from '../../../src/model/home/home_list_model'
import { VomoPartyElementCard } from '../../../src/pages/main/vomo_party_element_card'
import { PagingController } from '../../../src/widgets/list_view/paging_controller'
import { VomoListView } from '../../../src/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '../../../src/widgets/list_view/vomo_no_more_information_widget'
import type { Examples } from '../gallery'

const pictures = ['bg_login_page', 'bg_room_default', 'bg_room_mining', 'me_header_bg', 'vip1_top_bg', 'vip6_top_bg']
const room = (i: number) => ({
  roomId: `${i}`,
  roomNo: i,
  cover: `assets/images/${pictures[i % pictures.length]}.webp`,
  title: i % 3 ? `Room ${i}` : `The room with a very long name and the number ${i}`,
  online: i,
  score: 0,
  country: ['SA', 'TR', 'ID', 'EG'][i % 4],
  uid: i,
  type: 1,
  isPk: false,
})

class RoomList extends PagingController<HomeListModel> {
  idOf = ({ roomId }: HomeListModel) => roomId
  protected async load(page: number) {
    return page === 1 ? Array.from({ length: 1000 }, (_, i) => HomeListModel.fromJson(room(i + 1))) : []
  }
}
const roomListProvider = RoomList.provider('roomListProvider')

export default {
  'A thousand rooms': () => (
    <div className="flex h-720 flex-col">
      <VomoListView list={roomListProvider()} className="grid grid-cols-2 gap-12" end={<VomoNoMoreInformationWidget />}>
        {(room) => <VomoPartyElementCard room={room} />}
      </VomoListView>
    </div>
  ),
} satisfies Examples
