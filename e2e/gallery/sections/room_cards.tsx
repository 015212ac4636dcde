import { GamePartyModel } from '#/model/home/game_party'
import { HomeListModel } from '#/model/home/home_list_model'
import { VomoPartyElementCard } from '#/pages/main/sub_pages/home/vomo_party_element_card'
import { PagingController } from '#/widgets/list_view/paging_controller'
import { VomoListView } from '#/widgets/list_view/vomo_list_view'
import { VomoNoMoreInformationWidget } from '#/widgets/list_view/vomo_no_more_information_widget'
import { PartyAction } from '#/widgets/party/party_action'
import { PartyCard } from '#/widgets/party/party_card'
import { PartyCover } from '#/widgets/party/party_cover'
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

const guest = { uid: 1, userNo: 1, nick: 'Ben', gender: 1, countryCode: 'EG', tagPicInfos: [] }
const tag = (id: number, enName: string, arName: string) => ({ id, enName, arName, tagPic: '', seqNo: id })
const party = (status: number, beginsIn: number) =>
  GamePartyModel.fromJson({
    ...{ uid: 1, roomId: '1', picUrl: '', duration: 60, subscribeNum: 8, enable: 1, createTime: '', updateTime: '' },
    ...{ createUserInfo: guest, onlineNum: 12, cancle: false, status, partyId: 1, isSubscribe: false },
    beginTime: new Date(Date.now() + beginsIn).toISOString().slice(0, 19),
    endTime: new Date(Date.now() + beginsIn + 9e7).toISOString().slice(0, 19),
    partyTags: [tag(1, 'Singing', 'غناء'), tag(2, 'Games', 'ألعاب'), tag(3, 'Poetry', 'شعر')],
    subscribeUserList: Array(4).fill(guest),
  })

export default {
  'A thousand rooms': () => (
    <div className="flex h-720 flex-col">
      <VomoListView list={roomListProvider()} className="grid grid-cols-2 gap-12" end={<VomoNoMoreInformationWidget />}>
        {(room) => <VomoPartyElementCard room={room} />}
      </VomoListView>
    </div>
  ),
  'PartyCover: running, beginning soon or tomorrow, over': () =>
    [party(1, 0), party(2, 6e5), party(2, 864e5), party(3, 0)].map((party, i) => (
      <PartyCover key={i} party={party} className="h-129 w-213 rounded-w-10 sp-9" />
    )),
  'PartyCard, PartyAction': () =>
    [party(1, 0), party(2, 6e5), party(3, 0)].map((party, i) => (
      <PartyCard key={i} party={party}>
        <PartyAction party={party} />
      </PartyCard>
    )),
} satisfies Examples
