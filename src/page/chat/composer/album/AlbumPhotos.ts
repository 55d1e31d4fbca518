import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { AppState } from 'react-native'
import { appEvents } from '../../../../core/AppEvents'
import { background } from '../../../../core/background'
import { LatestTask } from '../../../../core/LatestTask'
import { createLog } from '../../../../core/log'
import { Scope } from '../../../../core/Scope'
import { type LocalPhoto, type LocalPhotos, localPhotos } from '../../../../native/pictures/localPhotos'

const log = createLog('AlbumPhotos')

const PAGE = 10
/** Debounce in milliseconds: a phone's photo library reports changes in bursts. */
const DEBOUNCE = 250

/** The phone's photos, loaded page by page, and the selected one. */
export class AlbumPhotos {
  readonly #library: LocalPhotos
  readonly #loading = new LatestTask()
  #after?: string
  #hasNext = true
  /** The library has changed since it was read. */
  #isStale = false
  #calm = () => {}

  photos: LocalPhoto[] = []
  selectedUri = ''
  status: 'loading' | 'shown' | 'refused' | 'failed' = 'loading'

  constructor(library = localPhotos) {
    this.#library = library
    makeAutoObservable(this, { photos: observableRef, start: false }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(() => {
      this.#loading.cancel()
      this.#isStale = false
    })
    const refresh = () => {
      this.#calm()
      this.#calm = life.after(DEBOUNCE, this.#refresh)
    }
    life.own(
      this.#library.observe(() => {
        this.#isStale = true
        refresh()
      }),
    )
    life.own(
      appEvents.on('APP_STATE_CHANGE', state => {
        if (state !== 'active') return
        // The user may have allowed access in the settings, which the system doesn't report.
        this.#isStale ||= this.status === 'refused'
        refresh()
      }),
    )
    background(this.#reload(true), 'read the photos')
    return life.end
  }

  get selected() {
    return this.photos.find(({ uri }) => uri === this.selectedUri)
  }

  select({ uri }: LocalPhoto) {
    this.selectedUri = uri
  }

  /** Called near the end of the strip, and for a retry. */
  loadMore() {
    if (this.#hasNext && !this.#loading.isRunning) background(this.#load(true), 'read more photos')
  }

  #refresh = () => {
    if (!this.#isStale || this.#loading.isRunning || AppState.currentState !== 'active') return
    background(this.#reload(false), 'read the photos again')
  }

  /** Loads again from the first page; the current photos stay until it has arrived. */
  #reload(requestPermission: boolean) {
    this.#isStale = false
    this.#after = undefined
    this.#hasNext = true
    return this.#load(requestPermission)
  }

  async #load(requestPermission: boolean) {
    runInAction(() => (this.status = 'loading'))
    const after = this.#after
    const library = this.#library
    try {
      await this.#loading.run(
        async (_signal, wait) => {
          if (!(await wait(library.ensureChatAlbumPermission(requestPermission)))) return undefined
          return library.getLocalPhotos({ first: PAGE, requestPermission, ...(after && { after }) })
        },
        page => {
          if (!page) return this.#fail('refused')
          this.#after = page.endCursor ?? undefined
          this.#hasNext = page.hasNextPage === true
          this.#show([...(after ? this.photos : []), ...page.photos.filter(({ uri }) => uri)])
        },
      )
    } catch (error) {
      log.warn('the photos cannot be read', { error })
      // The system may have asked for permission during the request, and the user refused.
      const isAllowed = await library.ensureChatAlbumPermission(false).catch(() => true)
      runInAction(() => this.#fail(isAllowed ? 'failed' : 'refused'))
    }
    // The library may have changed during the request.
    this.#refresh()
  }

  #show(photos: LocalPhoto[]) {
    const byUri = new Map<string, LocalPhoto>()
    for (const photo of photos) if (!byUri.has(photo.uri)) byUri.set(photo.uri, photo)
    this.photos = [...byUri.values()]
    if (!this.selected) this.selectedUri = this.photos[0]?.uri ?? ''
    this.status = 'shown'
  }

  #fail(status: 'refused' | 'failed') {
    if (status === 'refused') this.photos = []
    this.status = status
  }
}
