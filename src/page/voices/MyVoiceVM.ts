import { makeAutoObservable, observableRef } from 'mobx'
import { ScreenAlert } from '../../components/dialogs/ScreenAlert'
import { appEvents } from '../../core/AppEvents'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import { reloadOnReturn } from '../../services/keepLoaded'
import { LoadingManager } from '../../services/LoadingManager'
import { type ListInPages, PagedList } from '../../services/lists/PagedList'
import { RowSelection } from '../../services/lists/RowSelection'
import { Poller } from '../../services/Poller'
import { RecentWrite } from '../../services/RecentWrite'
import { ApiClient } from '../../services/requests/ApiClient'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import { type CloneVoice, fetchOwnVoices } from '../../services/voices/Voice'

const ALL = 0

/** Source texts, translated when rendered. */
export const TABS = [
  { title: '全部', value: ALL },
  { title: '生成中', value: VoiceStatus.Doing },
  { title: '已生成', value: VoiceStatus.Success },
] as const

/** Upper limit of the backoff after failed requests. */
const MAX_BACKOFF = 30 * SECOND

/** The user's own voices. Polls the list while one of them is being generated. */
export class MyVoiceVM {
  readonly alert = new ScreenAlert('MyVoicePage')
  readonly #loading = new LoadingManager()
  #isVisible = false
  #failures = 0
  readonly #news = new Poller({ every: () => Math.min(MAX_BACKOFF, 5 * SECOND * 2 ** this.#failures) })
  readonly voices = new PagedList<CloneVoice>({
    keyOf: ({ id }) => id,
    size: Infinity,
    fetchPage: async () => {
      const voices = await fetchOwnVoices()
      if (!voices) throw new Error('Invalid voice list')
      return voices.filter(({ id }) => !this.#deleted.rejectsAsStale(ids => ids.includes(id)))
    },
  })
  readonly #deleted = new RecentWrite<readonly CloneVoice['id'][]>()
  status: number = ALL
  readonly rowSelection = new RowSelection<CloneVoice>(({ id }) => id)
  /** The voice whose sample is in the player. */
  playedVoice?: CloneVoice
  isPlaying = false

  constructor() {
    makeAutoObservable(this, { playedVoice: observableRef }, { autoBind: true })
  }

  /** The list, filtered by the selected tab. */
  get shown(): ListInPages<CloneVoice> {
    const { rows, keyOf, loading, hasMore, pause, canLoadMore } = this.voices
    return {
      rows: rows.filter(({ status }) => this.status === ALL || Number(status) === this.status),
      keyOf,
      loading,
      hasMore,
      pause,
      canLoadMore,
      refresh: this.refresh,
      loadMore: this.more,
    }
  }

  refresh() {
    return this.load(this.voices.refresh)
  }

  more: ListInPages<CloneVoice>['loadMore'] = onError => this.load(() => this.voices.loadMore(onError))

  start() {
    const life = new Scope()
    life.own(this.#loading.hide)
    life.own(this.disappeared)
    life.own(appEvents.on('APP_STATE_CHANGE', state => state === 'active' || this.onPlayEnd()))
    life.own(reloadOnReturn(() => this.load(this.voices.revalidate)))
    // While the screen slides in, it would claim that there are no voices.
    this.reappeared()
    return life.end
  }

  reappeared() {
    this.#isVisible = true
    background(this.load(), 'load the voices')
  }

  disappeared() {
    this.#isVisible = false
    this.#news.stop('voices')
    this.voices.end()
    this.onPlayEnd()
  }

  /** Loads the list, then polls it while voices are being generated. Only the first request shows its failure. */
  async load(ask = this.voices.load): Promise<boolean> {
    if (!this.#isVisible) return false
    const look = async () => {
      const isLoaded = await ask().catch(() => false)
      ask = this.voices.loadQuietly
      this.#failures = isLoaded ? 0 : Math.min(this.#failures + 1, 3)
      return isLoaded && !this.voices.rows.some(({ status }) => status === VoiceStatus.Doing)
    }
    await this.#news.poll('voices', look, true)
    return this.#failures === 0
  }

  onTab(status: number) {
    if (status === this.status) return
    this.status = status
    this.rowSelection.clear()
    background(this.load(), 'load the voices')
  }

  onDel() {
    // A voice that is finished while the dialog is open leaves its tab.
    const { selected } = this
    this.alert.showAlert({
      title: t('myVoice.title.delete_sound'),
      message: t('myVoice.text.the_sound_cannot_be_retrieved'),
      onConfirm: () => background(this.delete(selected), 'delete voices'),
    })
  }

  /** The marked voices in sight: one that is finished leaves its tab. */
  get selected(): readonly CloneVoice[] {
    return this.shown.rows.filter(this.rowSelection.has)
  }

  async delete(voices: readonly CloneVoice[]) {
    const deleteIdList = voices.map(({ id }) => id)
    if (!deleteIdList.length) return
    await this.#loading.attempt(async () => {
      await verifyOnFailure(ApiClient.mutate('/api/badge/cloneVoice/delete', { deleteIdList }), async () =>
        (await fetchOwnVoices())?.every(({ id }) => !deleteIdList.includes(id)),
      )
      this.#deleted.confirm(deleteIdList)
      if (this.playedVoice && deleteIdList.includes(this.playedVoice.id)) this.onPlayEnd()
      // Reloading may fail.
      this.voices.change(voices => voices.filter(({ id }) => !deleteIdList.includes(id)))
      this.rowSelection.toggle()
      background(this.load(), 'load the voices')
    })
  }

  onCreate = () => Router.gotoPage('VoiceCreatePage')

  onListen(voice: CloneVoice) {
    if (!voice.demoAudio) return
    this.isPlaying = this.playedVoice?.id !== voice.id || !this.isPlaying
    this.playedVoice = voice
  }

  onPlayEnd() {
    this.playedVoice = undefined
    this.isPlaying = false
  }
}
