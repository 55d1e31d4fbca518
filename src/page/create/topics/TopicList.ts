import { makeAutoObservable, observableRef } from 'mobx'

/** Topics while they are written; there is always one to write into. */
export class TopicList {
  list: readonly string[]

  constructor(list: readonly string[] = []) {
    this.list = list.length ? list : ['']
    makeAutoObservable(this, { list: observableRef }, { autoBind: true })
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
