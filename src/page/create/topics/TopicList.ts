import { makeAutoObservable, observableRef } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { WayOut } from '../../../components/dialogs/WayOut'

/** Topics while they are written; there is always one to write into. */
export class TopicList {
  readonly alert = new ScreenAlert('CustomTopicPage')
  readonly wayOut: WayOut
  list: readonly string[]

  constructor(list: readonly string[] = []) {
    this.list = list.length ? list : ['']
    const before = this.written.join('\n')
    this.wayOut = new WayOut(this.alert, { isUnsaved: () => this.written.join('\n') !== before })
    makeAutoObservable(this, { alert: false, wayOut: false, list: observableRef }, { autoBind: true })
  }

  onAdd() {
    this.list = [...this.list, '']
  }

  onDel(index: number) {
    this.list = this.list.filter((_topic, other) => other !== index)
  }

  onInputChanged(index: number, text: string) {
    this.list = this.list.with(index, text)
  }

  get written(): string[] {
    return this.list.filter(topic => topic !== '')
  }
}
