import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { STORAGE_IS_FULL } from '../../../native/files/StorageFullError'
import type { Scene } from '../scene/Scene'

/** Tells why a role's first scene doesn't appear. Undefined while it is on its way. */
export const stuckWords = ({ ready, first: { stuckBy } }: Scene): string | undefined => {
  if (ready.isStuck) return FitStr('手机还没有绑定到你的账号，正在重试。如果一直不行，请联系客服')
  return stuckBy && (stuckBy === 'storage' ? FitStr(STORAGE_IS_FULL) : t('common.text.video_loading_failed'))
}
