import { FitStr } from '../../i18n/SourceTextI18n'

export const rewardText = (count = 0) => `+${count} ${FitStr('钻石')}`
