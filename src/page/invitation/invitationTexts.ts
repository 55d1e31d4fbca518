import { FitStr } from '../../i18n/SourceTextI18n'
import { locale } from '../../native/locale'

/** In the phone's format: the app's English is American, where day and month are the other way round. */
export const dayText = (time?: number) =>
  time ? new Date(time).toLocaleDateString(locale.preferredLanguages()[0]) : ''

export const rewardText = (count = 0) => `+${count} ${FitStr('钻石')}`
