import { endpointGroup } from './endpoint'
import { activities } from './room/activities'
import { gifts } from './room/gifts'
import { seats } from './room/seats'
import { staff } from './room/staff'
import { state } from './room/state'
import { visits } from './room/visits'

export const RoomApi = endpointGroup('RoomApi', { ...visits, ...state, ...seats, ...staff, ...gifts, ...activities })
