import { HomeListModel } from '../home/home_list_model'
import { BaseUserInfo } from '../me/base_user_info'
import { bool, int, list, opt, plainRecord, real, record, text } from '../record'

export class DynamicCommentRespsBeanModel extends plainRecord('DynamicCommentRespsBeanModel', {
  userBaseInfoDTO: BaseUserInfo,
  comment: opt(text),
  type: opt(int),
  time: opt(text),
}) {}

export class DynamicReplyBeanModel extends plainRecord('DynamicReplyBeanModel', {
  invitationId: int,
  pic: text,
  uid: int,
  avatar: text,
  nick: text,
}) {}

export class DynamicListBeanModel extends plainRecord('DynamicListBeanModel', {
  id: int,
  uid: int,
  targets: opt(text),
  status: opt(int),
  context: opt(text),
  material: opt(text),
  type: opt(int),
  longitude: opt(real),
  latitude: opt(real),
  sendUser: opt(BaseUserInfo),
  address: opt(text),
  createTime: text,
  commentResps: opt(list(DynamicCommentRespsBeanModel)),
  isCollect: opt(bool),
  reply: opt(list(DynamicReplyBeanModel)),
  isReply: opt(bool),
  examine: opt(int),
  description: opt(text),
  label: opt(int),
  topic: opt(text),
  stime: opt(text),
  etime: opt(text),
  isSignUp: opt(int),
  userBaseInfo: opt(list(BaseUserInfo)),
}) {}

export class DynamicListModel extends plainRecord('DynamicListModel', {
  list: opt(list(DynamicListBeanModel)),
  total: int,
}) {}

export class DynamicMatchModel extends plainRecord('DynamicMatchModel', {
  matchType: int,
  homeRoomDTO: opt(HomeListModel),
  userBaseInfo: opt(BaseUserInfo),
  invitation: opt(DynamicListBeanModel),
}) {}

export class ImDynamicWhatUpModel extends record('ImDynamicWhatUpModel', {
  id: int,
  uid: int,
  targets: text,
  status: int,
  type: int,
  context: text,
  material: text,
  longitude: real,
  latitude: real,
  address: text,
  createTime: int,
}) {}
