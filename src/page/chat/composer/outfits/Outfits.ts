import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { type Id, sameId } from '../../../../core/ids'
import { LatestTask } from '../../../../core/LatestTask'
import { MINUTE } from '../../../../core/time'
import { getLocale } from '../../../../i18n/SourceTextI18n'
import { fetchOutfits } from '../../../../services/roles/CharacterDetail'
import { toastError, toastLoadError } from '../../../../services/Toast'
import type { ChatVM } from '../../ChatVM'

const STAYS_GOOD = 5 * MINUTE

export interface Outfit {
  uri: string
  clothName: string
  clothId?: Id
}

/** The outfits that the current role can wear. */
export class Outfits {
  readonly #chat
  readonly #loading = new LatestTask()
  readonly #known = new Map<string, { items: Outfit[]; until: number }>()

  items: Outfit[] = []
  status: 'loading' | 'shown' | 'failed' = 'loading'

  constructor(chat: Pick<ChatVM, 'model' | 'device'>) {
    this.#chat = chat
    makeAutoObservable(this, { items: observableRef }, { autoBind: true })
  }

  /** Cache key: user, language and role. The panel loads again when it changes. */
  get owner() {
    const { characterNo = '' } = this.#chat.model.currentRole ?? {}
    return characterNo && [this.#chat.device.getUserId() || 'guest', getLocale(), characterNo].join(':')
  }

  /** Index of the outfit that the role wears; 0 if unknown. */
  get worn() {
    const { currentStoryboardClothId } = this.#chat.model
    return Math.max(
      0,
      this.items.findIndex(({ clothId }) => sameId(clothId, currentStoryboardClothId)),
    )
  }

  async load(onError = toastLoadError): Promise<void> {
    const { owner } = this
    const known = this.#known.get(owner)
    if (!owner || (known && known.until > Date.now())) {
      this.#loading.cancel()
      return this.#show(known?.items ?? [])
    }
    this.status = 'loading'
    this.items = []
    await this.#loading.run(
      () => this.#ask(onError),
      items => {
        if (!items) {
          this.status = 'failed'
          return
        }
        this.#known.set(owner, { items, until: Date.now() + STAYS_GOOD })
        this.#show(items)
      },
      () => this.owner === owner,
    )
  }

  retry() {
    return this.load(toastError)
  }

  /** Resolves with undefined after a failure, which was shown to the user. */
  async #ask(onError: typeof toastLoadError): Promise<Outfit[] | undefined> {
    const { model, device } = this.#chat
    const { characterNo = '' } = model.currentRole ?? {}
    const worn = fetchOutfits(characterNo, device.getUserId(), { app: 400, outfits: 240 })
    return (await worn.catch(onError))
      ?.map(({ showImageUrl, imageUrl, clothName = '', clothId }) => ({
        uri: showImageUrl || imageUrl || '',
        clothName,
        clothId,
      }))
      .filter(({ uri }) => uri)
  }

  #show(items: Outfit[]) {
    runInAction(() => {
      this.items = items
      this.status = 'shown'
    })
  }

  end() {
    this.#loading.cancel()
  }
}
