import { observable, runInAction } from 'mobx'
import { locale } from '../native/locale'
import { address } from './address'
import { askUser } from './askUser'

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
    const isChinese = locale.preferredLanguages()[0]?.startsWith('zh')
    const turnOn = () => {
      this.turn(true)
      done?.()
    }
    askUser({
      title: isChinese ? `${this.#words.zh}已关闭` : `${this.#words.en} is off`,
      answers: [
        { text: isChinese ? '取消' : 'Cancel', style: 'cancel', onPress: done },
        { text: isChinese ? '打开' : 'Turn on', onPress: turnOn },
      ],
    })
  }
}

export const bluetooth = new PhoneSwitch('bluetooth', { en: 'Bluetooth', zh: '蓝牙' })
/** Where the phone is; without it no Wi-Fi has a name, and older Androids find no devices. */
export const location = new PhoneSwitch('location', { en: 'Location', zh: '位置信息' })
