import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Formats a duration as "23:59:59", preceded by the number of days if there are any. */
export function timeLeft(milliseconds: number): string {
  const total = Math.max(0, Math.floor(milliseconds / SECOND))
  const days = Math.floor(total / 86_400)
  const clock = [Math.floor(total / 3600) % 24, Math.floor(total / 60) % 60, total % 60]
  return (days ? `${days}${t('propStore.text.days')} ` : '') + clock.map(twoDigits).join(':')
}
