import { observable, runInAction } from 'mobx'
import { address } from './address'
import { askUser } from './askUser'
import { inPhonesLanguage } from './inPhonesLanguage'

/** One of the phone's own switches; the app and the hand on the frame both see it. */
class PhoneSwitch {
  readonly #state
  readonly #words: { en: string; zh: string }

  constructor(name: string, words: { en: string; zh: string }) {
    this.#state = observable.box(address.get(name) !== 'off')
    this.#words = words
  }

  get isOn() {
    return this.#state.get()
  }

  turn = (isOn: boolean) => runInAction(() => this.#state.set(isOn))

  /** The system asks, or shows its settings: either way somebody may switch it on. `done` hears when they are through. */
  offer = (done?: () => void) => {
    const { en, zh } = this.#words
    const turnOn = () => {
      this.turn(true)
      done?.()
    }
    askUser({
      title: inPhonesLanguage({ en: `${en} is off`, zh: `${zh}已关闭` }),
      answers: [
        { text: inPhonesLanguage({ en: 'Cancel', zh: '取消' }), style: 'cancel', onPress: done },
        { text: inPhonesLanguage({ en: 'Turn on', zh: '打开' }), onPress: turnOn },
      ],
    })
  }
}

export const bluetooth = new PhoneSwitch('bluetooth', { en: 'Bluetooth', zh: '蓝牙' })
/** Where the phone is; without it no Wi-Fi has a name, and older Androids find no devices. */
export const location = new PhoneSwitch('location', { en: 'Location', zh: '位置信息' })
