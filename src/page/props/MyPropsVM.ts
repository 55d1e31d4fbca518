import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { background } from '../../core/background'
import { Latest } from '../../core/Latest'
import { PagedList } from '../../services/lists/PagedList'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { type MyPropList, normalizeMyPropList } from '../../services/props/myProps'
import { ApiClient } from '../../services/requests/ApiClient'
import { toastError } from '../../services/Toast'

/** A prop that was used. */
interface PropHistoryRecord {
  propName?: string
  /** With whom; some are for nobody in particular. */
  roleName?: string
  /** UTC. */
  createdTime?: string
  /** 1 for a success. */
  status?: number | string
}

/** What somebody owns, and what became of the rest. */
export class MyPropsVM {
  /** 0 for the props, 1 for the history. */
  currentTab = 0
  props = normalizeMyPropList()
  loading = true
  refreshing = false
  readonly #list = new Latest()
  readonly history = new PagedList<Keyed<PropHistoryRecord>>({
    ask: async page => {
      const { data } = await ApiClient.doPostRequest<{ resultList?: PropHistoryRecord[] }>(
        '/api/badge/userProp/queryPropHistory',
        { pageNum: page, pageSize: 20 },
      )
      return withKeys(page, data?.resultList)
    },
    keyOf: ({ key }) => key,
  })

  constructor() {
    makeAutoObservable(this, { history: false, props: observableRef }, { autoBind: true })
  }

  start() {
    background(this.#fetchMyProps(), 'loading the props')
    background(this.history.load(), 'loading the history')
    return () => {
      this.#list.cancel()
      this.history.end()
    }
  }

  get hasNothing(): boolean {
    return !this.loading && !this.props.commonProps.length && !this.props.roleProps.length
  }

  switchTab(tab: number) {
    this.currentTab = tab
  }

  /** Something may have been bought or used meanwhile. */
  reappeared() {
    background(this.#fetchMyProps(), 'loading the props')
  }

  onRefresh() {
    if (this.refreshing) return
    this.refreshing = true
    background(this.#fetchMyProps(), 'loading the props')
  }

  async #fetchMyProps() {
    try {
      await this.#list.run(
        () => ApiClient.doPostRequest<MyPropList>('/api/badge/userProp/queryMyPropList', {}),
        ({ data }) => {
          this.props = normalizeMyPropList(data)
        },
      )
    } catch (error) {
      toastError(error)
    } finally {
      runInAction(() => {
        this.loading = false
        this.refreshing = false
      })
    }
  }
}
