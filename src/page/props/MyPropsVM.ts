import { makeAutoObservable } from 'mobx'
import { background } from '../../core/background'
import { PAGE_SIZE, PagedList } from '../../services/lists/PagedList'
import { ServerRecord } from '../../services/lists/ServerRecord'
import { type Keyed, withKeys } from '../../services/lists/withKeys'
import { fetchMyProps, normalizeMyPropList } from '../../services/props/myProps'
import { ApiClient } from '../../services/requests/ApiClient'

interface PropHistoryRecord {
  propName?: string
  /** The role that it was used with, if any. */
  roleName?: string
  /** UTC. */
  createdTime?: string
  /** 1 for success. */
  status?: number | string
}

export class MyPropsVM {
  /** 0 for the props, 1 for the history. */
  currentTab = 0
  readonly props = new ServerRecord(async () => normalizeMyPropList(await fetchMyProps()))
  readonly history = new PagedList<Keyed<PropHistoryRecord>>({
    fetchPage: async page => {
      const { data } = await ApiClient.query<{ resultList?: PropHistoryRecord[] }>(
        '/api/badge/userProp/queryPropHistory',
        { pageNum: page, pageSize: PAGE_SIZE },
      )
      return withKeys(page, data?.resultList)
    },
    keyOf: ({ key }) => key,
  })

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const endProps = this.props.start()
    background(this.history.load(), 'loading the history')
    return () => {
      endProps()
      this.history.end()
    }
  }

  get hasNothing(): boolean {
    const { value } = this.props
    return value !== undefined && !value.commonProps.length && !value.roleProps.length
  }

  switchTab(tab: number) {
    this.currentTab = tab
  }

  /** Props may have been bought or used on other pages. */
  reappeared() {
    void this.props.load()
  }
}
