import { KeyedI18n } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'

export const dayText = (time?: number) => (time ? new Date(time).toLocaleDateString(KeyedI18n.language) : '')

export const rewardText = (count = 0) => `+${count} ${FitStr('钻石')}`
