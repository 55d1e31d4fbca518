import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { ifCertified } from '../../../components/ifCertified'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { MINUTE } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { reloadOnReturn } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { PAGE_SIZE, PagedList } from '../../../services/lists/PagedList'
import { RowSelection } from '../../../services/lists/RowSelection'
import { MAX_REPLICATION_LAG, mayBeStale, RecentWrite } from '../../../services/RecentWrite'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { type CharacterListItem, canBeDeleted, deleteWorks, fetchWorks } from '../../../services/roles/works'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast } from '../../../services/Toast'
import { reuseSignedUrls } from '../../../services/values/signedUrls'

/** Source texts, translated when rendered. */
export const TABS = [
  { title: '全部', status: PublishStatus.All },
  { title: '草稿箱', status: PublishStatus.Draft },
  { title: '生成中', status: PublishStatus.Generating },
  { title: '已发布', status: PublishStatus.Published },
] as const

/** A published role may have a draft, too: two rows with the same number. */
const keyOf = ({ characterNo, publishStatus }: CharacterListItem) => `${characterNo}:${publishStatus}`

/** Lists, opens, creates and deletes the user's own roles. */
export class MyWorkVM {
  readonly alert = new ScreenAlert('MyWorkPage')
  readonly #loading = new LoadingManager()
  status: number = PublishStatus.All
  /** Names that must not be shown. */
  hiddenNames: readonly unknown[] = []
  readonly #repeat = new Scope()
  readonly #deleted = new RecentWrite<readonly string[]>()
  /** The first tab's rows when it was left: those of another tab are among them. */
  #all?: readonly CharacterListItem[]
  readonly rowSelection = new RowSelection(keyOf)
  /** The last response was a whole page, with the rows that were just deleted. */
  #isFullPage = false
  readonly works: PagedList<CharacterListItem> = new PagedList({
    keyOf,
    mayHaveMore: () => this.#isFullPage,
    fetchPage: async pageNum => {
      const askedAt = Date.now()
      const isDeleted = (row: CharacterListItem) =>
        this.#deleted.rejectsAsStale(keys => keys.includes(keyOf(row)))
      const page = await fetchWorks(pageNum, this.status)
      this.#isFullPage = page.length >= PAGE_SIZE
      const works = page.filter(row => !isDeleted(row))
      // The server may not know yet what was done on another screen, such as sending off a role.
      if (mayBeStale(askedAt)) {
        this.#repeat.clear()
        this.#repeat.after(MAX_REPLICATION_LAG, this.works.revalidate)
      }
      // A picture that was redrawn may have the same address.
      const isUnchanged = (row: CharacterListItem) =>
        works.some(work => keyOf(work) === keyOf(row) && work.modifyTime === row.modifyTime)
      return reuseSignedUrls(works, this.works.rows.filter(isUnchanged))
    },
  })

  constructor() {
    makeAutoObservable(this, { hiddenNames: observableRef }, { autoBind: true })
  }

  start() {
    background(this.#findHiddenNames(), 'ask which names are hidden')
    const life = new Scope()
    life.own(this.works.start())
    // A role that is being generated becomes a published one.
    life.every(
      MINUTE,
      () => this.works.loading || this.works.rows.every(canBeDeleted) || this.works.revalidate(),
    )
    life.own(reloadOnReturn(this.works.revalidate))
    life.own(this.#loading.hide)
    life.own(this.#repeat.end)
    return life.end
  }

  async #findHiddenNames() {
    const { sensitive } = await RemoteConfigCache.requestConfigs(['sensitive'], {
      allowEmpty: true,
      waitForNetwork: true,
    })
    if (Array.isArray(sensitive)) runInAction(() => (this.hiddenNames = sensitive))
  }

  /** Roles may have changed on other pages. */
  reappeared() {
    this.#all = undefined
    background(this.works.reloadAll(), 'load the works')
  }

  onTab(status: number) {
    if (status === this.status) return
    if (this.status === PublishStatus.All) this.#all = this.works.rows
    this.status = status
    this.rowSelection.clear()
    // Until the server has answered, the last tab's roles would stand here.
    this.works.change(
      rows => this.#all?.filter(row => status === PublishStatus.All || row.publishStatus === status) ?? rows,
    )
    background(this.works.replace(), 'load the works')
  }

  onWork(work: CharacterListItem) {
    if (this.rowSelection.isOn) return this.rowSelection.toggleRow(work)
    const { characterNo, id } = work
    if (work.publishStatus === PublishStatus.Generating)
      toast(t('myWork.toast.generating_estimated_to_take_30'))
    if (work.publishStatus === PublishStatus.Published)
      Router.gotoPage('RoleDetailNewPage', { characterNo, roleId: id })
    if (work.publishStatus !== PublishStatus.Draft) return
    if (work.characterVersion === 0) return toast(t('myWork.toast.the_character_version_is_too'))
    const createMode = work.createMode === 1 ? 'quick' : 'expert'
    background(
      this.openEditor({ characterNo, createMode }, t('myWork.text.real_name_authentication_is_required_2')),
      'open a draft',
    )
  }

  onDel() {
    this.alert.showAlert({
      title: t('roleDetail.alert.delete_title'),
      message: t('myWork.text.the_role_cannot_be_retrieved'),
      onConfirm: () => background(this.deleteSelected(), 'delete roles'),
    })
  }

  /** The marked rows that are still in the list: while a tab loads, rows of the previous one can be marked. */
  get selected(): readonly CharacterListItem[] {
    return this.works.rows.filter(this.rowSelection.has)
  }

  async deleteSelected() {
    const { selected } = this
    if (!selected.length) return
    await this.#loading.attempt(async () => {
      await deleteWorks(selected)
      this.#deleted.confirm(selected.map(keyOf))
      const isLeft = (row: CharacterListItem) => !this.rowSelection.has(row)
      this.#all = this.#all?.filter(isLeft)
      // Reloading may fail.
      this.works.change(rows => rows.filter(isLeft))
      this.rowSelection.toggle()
      await this.works.reloadAll()
    })
  }

  onCreate(createMode: 'quick' | 'expert') {
    const message = t('myWork.text.real_name_authentication_is_required')
    background(this.openEditor({ createMode }, message), 'create a role')
  }

  /** In China only adults with a verified identity may create roles. */
  openEditor(props: { createMode: 'quick' | 'expert'; characterNo?: string }, message: string) {
    return ifCertified(
      () => Router.gotoPage('RoleCreatePage', props),
      () =>
        this.alert.showAlert({
          title: t('identitySelect.alert.realname_title'),
          message,
          onConfirm: () => Router.gotoPage('IdentifyPage'),
        }),
    )
  }
}
