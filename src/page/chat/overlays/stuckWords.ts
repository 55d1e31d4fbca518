import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { STORAGE_IS_FULL } from '../../../native/files/NoRoom'
import type { FirstScene } from '../scene/FirstScene'

/** Tells why a role's first scene doesn't appear. Undefined while it is on its way. */
export const stuckWords = ({ stuckBy }: FirstScene): string | undefined =>
  stuckBy && (stuckBy === 'storage' ? FitStr(STORAGE_IS_FULL) : t('common.text.video_loading_failed'))
