import { nameOr } from '../../../core/nameOr'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { HomeRole } from '../frames'

export const getRoleDisplayName = (role?: Pick<HomeRole, 'characterName'>) =>
  nameOr(role?.characterName, FitStr('未命名角色'))
