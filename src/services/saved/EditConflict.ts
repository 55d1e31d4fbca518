import { t } from '../../i18n/KeyedI18n'

/**
 * Nothing was saved, because it would have replaced a version from another phone. The user is asked which one stays: by
 * `LeaveGuard`, or after a press by `showSaveError`.
 */
export class EditConflict extends Error {
  /** Lets the next save replace the other version, or takes that over; the rest of the form keeps its changes. */
  readonly choose: (isReplaced: boolean) => void

  constructor(choose: EditConflict['choose']) {
    super(t('common.text.other_version'))
    this.choose = choose
  }
}
