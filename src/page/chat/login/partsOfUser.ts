import { HomeBadges } from '../../badge/placing/HomeBadges'
import { CheckinVM } from '../../checkIn/CheckinVM'
import { Creations } from '../../creations/Creations'
import type { ChatInScene } from '../ChatInScene'
import { ChatModelVM } from '../composer/chatModels/ChatModelVM'
import { Outfits } from '../composer/outfits/Outfits'
import { RoleShareVM } from '../share/RoleShareVM'

/** The parts of the home whose state belongs to the user. */
export const partsOfUser = (chat: ChatInScene) => ({
  outfits: new Outfits(chat),
  /** The choice of the language model that answers. */
  chatModelVM: new ChatModelVM(chat),
  /** The user's real badges. */
  badges: new HomeBadges(chat),
  /** Ordering selfies and dramas. */
  creations: new Creations(chat),
  /** The daily check-in, which gives diamonds. */
  checkinVM: new CheckinVM(chat),
  roleShareVM: new RoleShareVM(chat),
})
