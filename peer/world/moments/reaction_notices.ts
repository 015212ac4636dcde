import { card } from '../messages/cards'
import { write } from '../messages/im'
import { Reaction, reactionListeners } from './moments'

const INTERACTIONS = '10003'

/** Sends a notice to the author when somebody reacts to a moment, and sends moments to the friends they mention. */
reactionListeners.push(
  (
    by,
    reaction,
    { id, material, targets, type, status, longitude, latitude, address, at, ...moment },
    content = '',
  ) => {
    if (reaction === Reaction.naming) {
      const payload = {
        id,
        uid: by.uid,
        targets,
        status,
        type,
        context: '',
        material,
        longitude,
        latitude,
        address,
        createTime: at,
      }
      for (const target of targets.split(',').filter(Boolean))
        write(`${by.uid}`, target, card('InvitationIMMsg', payload))
    } else if (by !== moment.by) {
      const notice = { userBaseInfoDTO: by, type: reaction, content, material, interactionType: 1, interactionId: id }
      write(INTERACTIONS, `${moment.by.uid}`, card('InvitationNoticeMsg', notice))
    }
  },
)
