import { observable, runInAction } from 'mobx'
import { address } from './address'
import { askUser } from './askUser'
import { inPhonesLanguage } from './inPhonesLanguage'

/** A switch in the phone's settings. Both the app and the frame read and change it. */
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

  /** Offers to turn the switch on, as a system dialog or the settings would. `done` is called after either answer. */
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
/**
 * Location services. While they are off, the names of Wi-Fi networks are hidden and older Androids find no Bluetooth
 * devices.
 */
export const location = new PhoneSwitch('location', { en: 'Location', zh: '位置信息' })
