import { makeAutoObservable, observableRef } from 'mobx'
import { LeaveGuard } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import type { Screens } from '../../../navigation/Screens'

/** The topics being edited; there is always at least one input. */
export class TopicList {
  readonly alert = new ScreenAlert('CustomTopicPage')
  readonly leaveGuard: LeaveGuard
  list: readonly string[]

  /** `of` identifies role and field, for text that is restored later. */
  constructor({ list = [], of = '' }: Partial<Screens['CustomTopicPage']>) {
    this.list = list.length ? list : ['']
    const before = this.written.join('\n')
    this.leaveGuard = new LeaveGuard(this.alert, [
      {
        name: () => `CustomTopicPage ${of}`,
        read: () => (this.written.join('\n') === before ? undefined : this.list),
        write: (words: readonly string[]) => {
          this.list = words
        },
      },
    ])
    makeAutoObservable(this, { list: observableRef }, { autoBind: true })
  }

  start() {
    return this.leaveGuard.start()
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
