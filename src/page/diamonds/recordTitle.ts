import { t } from '../../i18n/KeyedI18n'

/**
 * The remark for a pass that was exchanged for a better one. The brackets hold the pass's name, which may contain
 * brackets itself.
 */
const PASS_RETURNED = /^畅聊卡升级折抵返还-\((.*)\)$/s

/** Translates remarks that the server sends only in Chinese. */
export function recordTitle(told: unknown): string {
  const remark = String(told ?? '')
  if (remark === '元宝转为钻石到账') return t('diamondRecords.text.diamonds_from_ingot_conversion')
  if (remark === '签到奖励') return t('diamondRecords.text.check_in_reward')
  const propName = remark.match(PASS_RETURNED)?.[1]
  if (propName === undefined) return remark
  return t('diamondRecords.text.pass_upgrade_credit_refund_propname', { values: { propName } })
}
