import { observable, runInAction } from 'mobx'
import { locale } from '../native/locale'
import { address } from './address'
import { askUser } from './askUser'

/** Whether the phone's Bluetooth is on; the app and the hand on the frame both see it. */
export const bluetooth = observable.box(address.get('bluetooth') !== 'off')

export const switchBluetooth = (isOn: boolean) => runInAction(() => bluetooth.set(isOn))

/** The system asks, or shows its settings: either way somebody may switch it on. */
export function offerBluetooth() {
  const isChinese = locale.preferredLanguages()[0]?.startsWith('zh')
  askUser({
    title: isChinese ? '蓝牙已关闭' : 'Bluetooth is off',
    answers: [
      { text: isChinese ? '取消' : 'Cancel', style: 'cancel' },
      { text: isChinese ? '打开' : 'Turn on', onPress: () => switchBluetooth(true) },
    ],
  })
}
