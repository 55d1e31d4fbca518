import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { type TextKey, t } from '../../i18n/KeyedI18n'
import { toast } from '../Toast'
import { DebouncedSaver } from './DebouncedSaver'

interface MomentChoiceOptions<Value> {
  save(value: Value): Promise<unknown>
  /** Same user, same role: whatever it was chosen for. */
  isValid(): boolean
  /** What people read when it couldn't be saved. */
  failed: TextKey
  saved?(value: Value): void
  /** Nothing is left to save, and the server has something new. */
  settled?(value: Value): void
}

/**
 * Something that people set about a role's moments: an optimistic update. It changes at once, is saved once they pause,
 * and is rolled back to what the server has when it can't be saved.
 */
export class MomentChoice<Value> {
  readonly #saver: DebouncedSaver<Value>
  /** What the server has. */
  #held: Value
  value: Value
  isSaving = false

  constructor(initial: Value, { save, isValid, failed, saved, settled }: MomentChoiceOptions<Value>) {
    this.#held = initial
    this.value = initial
    this.#saver = new DebouncedSaver({
      save,
      isValid,
      onBusy: isBusy =>
        runInAction(() => {
          this.isSaving = isBusy
        }),
      onSuccess: value => {
        this.#held = value
        saved?.(value)
      },
      onFailure: () => {
        runInAction(() => {
          this.value = this.#held
        })
        toast(t(failed))
      },
      onSettled: ({ changed }) => {
        if (!changed) return
        appEvents.emit('MOMENT_SETTING_CHANGED')
        settled?.(this.#held)
      },
    })
    makeAutoObservable(this, { value: observableRef }, { autoBind: true })
  }

  /** The server's word. */
  load(value: Value) {
    this.#held = value
    this.value = value
  }

  /** Resolves with whether this and all that was chosen about that time is saved. */
  choose(value: Value): Promise<boolean> {
    this.value = value
    return this.#saver.enqueue(value)
  }

  /** Waits for no further choice. Resolves with whether the server has what is shown. */
  flush(): Promise<boolean> {
    return this.#saver.flush()
  }

  /** Nothing starts it again. */
  cancel() {
    this.#saver.cancel()
  }
}
