import { type CharacterDetail, RoleOwnership } from '../../../services/roles/CharacterDetail'

/** Returns what the main button does. An expired role has to be unlocked again. */
export function offerOf({
  alreadyHaveType,
  currentRoleExpired,
}: CharacterDetail): 'unlock' | 'chat' | undefined {
  const ownership = Number(alreadyHaveType)
  const { Locked, Unlocked, Bound, Ready } = RoleOwnership
  if (currentRoleExpired || ownership === Locked) return 'unlock'
  if (ownership === Unlocked || ownership === Bound || ownership === Ready) return 'chat'
}
