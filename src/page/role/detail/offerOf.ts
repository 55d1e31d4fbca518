import { type CharacterDetail, RoleOwnership } from '../../../services/roles/CharacterDetail'

/** What the page offers of a role: who has it no longer, or never had, can unlock it. */
export function offerOf({
  alreadyHaveType,
  currentRoleExpired,
}: CharacterDetail): 'unlock' | 'chat' | undefined {
  const ownership = Number(alreadyHaveType)
  const { Locked, Unlocked, Bound, Ready } = RoleOwnership
  if (currentRoleExpired || ownership === Locked) return 'unlock'
  if (ownership === Unlocked || ownership === Bound || ownership === Ready) return 'chat'
}
