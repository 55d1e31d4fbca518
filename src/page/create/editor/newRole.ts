import { SECOND } from '../../../core/time'
import { ownToySn } from '../../../services/devices/ownToySn'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { serverNow } from '../../../services/requests/serverNow'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { fetchWorks } from '../../../services/roles/works'
import { utcInstant } from '../../../services/values/DateUtil'
import type { RoleCreateModel } from './RoleCreateModel'

/**
 * Call before sending a picture. The first picture creates the role; if the response to it gets lost, this finds the role
 * for the editor, since the next picture would create a second. Before the first picture it only notes the time.
 */
export async function findLostRole(model: RoleCreateModel) {
  const { characterNo, firstPictureAt } = model
  if (characterNo) return
  if (!firstPictureAt) {
    // The server's times have no milliseconds.
    model.firstPictureAt = serverNow() - SECOND
    return
  }
  const [newest] = await fetchWorks(1, PublishStatus.Draft).catch(() => [])
  if (newest && !newest.characterName && utcInstant(newest.modifyTime) >= firstPictureAt)
    model.setCharacterNo(newest.characterNo)
}

/**
 * Returns the parameter that says whose a picture is: the role's, or that of a new one on this phone. Rejects if the
 * user's session has ended meanwhile: the next user would get the new role.
 */
export async function recipientOf({ characterNo, isSameUser }: RoleCreateModel) {
  if (characterNo) return { characterNo }
  const toySn = await ownToySn()
  if (!isSameUser()) throw new NoAnswer()
  return { toySn }
}
