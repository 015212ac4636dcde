import { HomeListModel } from '#/model/home/home_list_model'
import { BaseUserInfo } from '#/model/me/base_user_info'
import { bool, int, list, mainList, opt, plainRecord, real, record, text } from '#/model/record'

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

/** A post in a list. */
export class DynamicListBeanModel extends plainRecord('DynamicListBeanModel', {
  id: int,
  uid: int,
  targets: opt(text),
  status: opt(int),
  context: opt(text),
  material: opt(text),
  /** 1: picture, 2: video, 3: pair of pictures from the back and front camera. */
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
  /** Result of the review by moderators. 2: accepted, 3: rejected. */
  examine: opt(int),
  description: opt(text),
  /** 6: an activity, which has a topic, a start and end time, and participants. */
  label: opt(int),
  topic: opt(text),
  stime: opt(text),
  etime: opt(text),
  isSignUp: opt(int),
  userBaseInfo: opt(list(BaseUserInfo)),
}) {}

export class DynamicListModel extends plainRecord('DynamicListModel', {
  list: opt(mainList(DynamicListBeanModel)),
  total: int,
}) {}

export class DynamicMatchModel extends plainRecord('DynamicMatchModel', {
  /** 1: room, 2: user, 3: post. */
  matchType: int,
  homeRoomDTO: opt(HomeListModel),
  userBaseInfo: opt(BaseUserInfo),
  invitation: opt(DynamicListBeanModel),
}) {}

/** A post that a user has shared in a private chat. */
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
  createTime: opt(int),
}) {}
