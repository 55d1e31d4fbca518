import { FitStr } from '../../../i18n/SourceTextI18n'
import type { RoleFormField } from './RoleForm'

// Messages for invalid answers. `numberFault` and `lengthFault` return undefined for valid ones.

export const missingFault = (name: string) => FitStr('${name} 未填写', { values: { name } })

export function numberFault(
  { keyboardType, min, max }: RoleFormField,
  name: string,
  answer: string,
): string | undefined {
  const text = answer.trim()
  if (keyboardType !== 'number-pad' || !text) return
  if (!/^\d+$/.test(text)) return FitStr('${name} 请输入纯数字', { values: { name } })
  if (min !== undefined && Number(text) < min)
    return FitStr('${name} 不能小于${min}', { values: { name, min } })
  if (max !== undefined && Number(text) > max)
    return FitStr('${name} 不能大于${max}', { values: { name, max } })
}

export function lengthFault({ maxLength }: RoleFormField, name: string, answer: string): string | undefined {
  const most = Number(maxLength) || 0
  if (most && answer.length > most) return FitStr('${name} 不能超过${most}字', { values: { name, most } })
}
