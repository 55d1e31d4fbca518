import { t } from '../../i18n/KeyedI18n'

interface Answers {
  /** Lets the next save replace the other version. */
  told(): void
  /** Takes over the other version. The rest of the form keeps its changes. */
  keep(): void
}

/**
 * Nothing was saved, because it would have replaced a version from another phone. Call `told` when the message is shown:
 * a save that outlasts its screen's patience rejects unheard. `toastError` does.
 */
export class OtherVersion extends Error {
  readonly told: Answers['told']
  readonly keep: Answers['keep']

  constructor({ told, keep }: Answers) {
    super(t('common.text.changed_elsewhere'))
    this.told = told
    this.keep = keep
  }
}
