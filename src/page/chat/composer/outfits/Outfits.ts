import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { type Id, sameId } from '../../../../core/ids'
import { Latest } from '../../../../core/Latest'
import { MINUTE } from '../../../../core/time'
import { getLocale } from '../../../../i18n/SourceTextI18n'
import { fetchOutfits } from '../../../../services/roles/CharacterDetail'
import { toastError } from '../../../../services/Toast'
import type { ChatScreenModel } from '../../ChatScreenModel'
import type { Connection } from '../../connection/Connection'

const STAYS_GOOD = 5 * MINUTE

export interface Outfit {
  uri: string
  clothName: string
  clothId?: Id
}

/** What this part may ask of the home store. */
interface OutfitsHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
}

/** What the current role can wear. */
export class Outfits {
  readonly #chat: OutfitsHost
  readonly #loading = new Latest()
  readonly #known = new Map<string, { items: Outfit[]; until: number }>()

  items: Outfit[] = []
  status: 'loading' | 'shown' | 'failed' = 'loading'

  constructor(chat: OutfitsHost) {
    this.#chat = chat
    makeAutoObservable(this, { items: observableRef }, { autoBind: true })
  }

  /** Whose wardrobe, and for whom: the list is asked for again when it changes. */
  get owner() {
    const { characterNo = '' } = this.#chat.model.currentRole ?? {}
    return characterNo && [this.#chat.connection.getUserId() || 'guest', getLocale(), characterNo].join(':')
  }

  /** The place of what the role wears right now; the first one where nobody knows. */
  get worn() {
    const { currentStoryboardClothId } = this.#chat.model
    return Math.max(
      0,
      this.items.findIndex(({ clothId }) => sameId(clothId, currentStoryboardClothId)),
    )
  }

  async load(): Promise<void> {
    const { owner } = this
    const known = this.#known.get(owner)
    if (!owner || (known && known.until > Date.now())) {
      this.#loading.cancel()
      return this.#show(known?.items ?? [])
    }
    this.status = 'loading'
    this.items = []
    await this.#loading.run(
      () => this.#ask(),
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

  /** Nothing when no answer came; people have been told. */
  async #ask(): Promise<Outfit[] | undefined> {
    const { model, connection } = this.#chat
    const { characterNo = '' } = model.currentRole ?? {}
    const worn = fetchOutfits(characterNo, connection.getUserId(), { app: 400, outfits: 240 })
    return (await worn.catch(toastError))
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

  /** Another person may come now. */
  reset() {
    this.#loading.cancel()
    this.#known.clear()
    this.#show([])
  }

  end() {
    this.#loading.cancel()
  }
}
