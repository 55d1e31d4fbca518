import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { type TextKey, t } from '../../i18n/KeyedI18n'
import { NoAnswer } from '../requests/ApiResponse'
import { type SettingStore, saveSetting } from '../saved/savedSetting'
import { toastError } from '../Toast'
import { DebouncedSaver } from './DebouncedSaver'

interface MomentChoiceOptions<Value> extends SettingStore<Value> {
  /** Whether the choice still applies: false after a change of user or role. */
  isValid(): boolean
  /** Toast after a choice couldn't be saved. */
  failed: TextKey
  /** Called with the server's value when saving has ended and something was saved. */
  settled?(value: Value): void
}

/**
 * A setting of a role's moments, updated optimistically: changes at once, is saved after a debounce, and rolls back to
 * the server's value if that fails.
 */
export class OptimisticMomentSetting<Value> {
  readonly #saver: DebouncedSaver<Value>
  /** The server's value. */
  #held: Value
  value: Value
  isSaving = false
  /** The last save got no response, and the server couldn't be asked: it may have another value. */
  isUnclear = false

  constructor(initial: Value, options: MomentChoiceOptions<Value>) {
    const { isValid, failed, saved, settled } = options
    this.#held = initial
    this.value = initial
    this.#saver = new DebouncedSaver({
      save: value => saveSetting(options, value),
      isValid,
      onBusy: isBusy => runInAction(() => (this.isSaving = isBusy)),
      onSuccess: value => {
        this.#held = value
        runInAction(() => (this.isUnclear = false))
        saved?.(value)
      },
      onFailure: cause => {
        runInAction(() => {
          this.value = this.#held
          this.isUnclear ||= cause instanceof NoAnswer
        })
        toastError(new Error(t(failed), { cause }))
      },
      onSettled: ({ changed }) => {
        if (!changed) return
        appEvents.emit('MOMENT_SETTING_CHANGED')
        settled?.(this.#held)
      },
    })
    makeAutoObservable(this, { value: observableRef }, { autoBind: true })
  }

  /** Sets the value that the server has sent. */
  setServerValue(value: Value) {
    this.#held = value
    this.value = value
    this.isUnclear = false
  }

  /** Resolves with whether this choice, or the newer one that replaced it, was saved. */
  choose(value: Value): Promise<boolean> {
    this.value = value
    return this.#saver.enqueue(value)
  }

  /** Saves without waiting for further changes. Resolves with whether the server has the shown value. */
  flush(): Promise<boolean> {
    return this.#saver.flush()
  }

  /** Ends saving for good. */
  cancel() {
    this.#saver.cancel()
  }
}
