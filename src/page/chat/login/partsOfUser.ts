import { HomeBadges } from '../../badge/placing/HomeBadges'
import { CheckinVM } from '../../checkIn/CheckinVM'
import { Creations } from '../../creations/Creations'
import type { ChatVM } from '../ChatVM'
import { ChatModelVM } from '../composer/chatModels/ChatModelVM'
import { Outfits } from '../composer/outfits/Outfits'
import { RoleShareVM } from '../share/RoleShareVM'

/** The parts of the home whose state belongs to the user. */
export const partsOfUser = (chat: ChatVM) => ({
  outfits: new Outfits(chat),
  chatModelVM: new ChatModelVM(chat),
  badges: new HomeBadges(chat),
  creations: new Creations(chat),
  checkinVM: new CheckinVM(chat),
  roleShareVM: new RoleShareVM(chat),
})
