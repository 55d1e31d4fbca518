import { makeAutoObservable } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import { renameDevice } from '../../../services/devices/DeviceListService'
import { LoadingManager } from '../../../services/LoadingManager'
import { toast } from '../../../services/Toast'

interface BadgeRenameHost {
  userToyId?: number | string
  userToyName?: string
  close(): void
}

/** Renames one of the user's devices. */
export class BadgeRename {
  readonly maxLength = 10
  name: string
  readonly #before: string
  readonly #userToyId: number | string
  readonly #close: () => void
  readonly #loading = new LoadingManager()

  constructor({ userToyId = '', userToyName = '', close }: BadgeRenameHost) {
    this.name = userToyName
    this.#before = userToyName
    this.#userToyId = userToyId
    this.#close = close
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    return this.#loading.hide
  }

  get canSave() {
    const name = this.name.trim()
    return name !== '' && name.length <= this.maxLength && name !== this.#before && this.#userToyId !== ''
  }

  onChangeName(name: string) {
    this.name = name
  }

  async onSave() {
    if (!this.canSave || this.#loading.isLoading()) return
    const isSaved = await this.#loading.showWhile(() => renameDevice(this.#userToyId, this.name.trim()))
    if (!isSaved) return
    toast(t('identitySelect.toast.save_success'))
    this.#close()
  }
}
