import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import type { UserToyDevice } from './DeviceListService'

/** The user's devices as the home screen last loaded them, and the selected one. */
export class SelectedDevices {
  #devices: readonly UserToyDevice[] = []
  /** `userToyId` of the selected device; empty for none. */
  #selected: number | string = ''

  /**
   * Replaces the list. `targetToySn` is selected only while the device selected before is still listed; otherwise the
   * first device is.
   */
  setDevicesList(list: readonly UserToyDevice[], { targetToySn = '' } = {}) {
    const isListed = list.some(device => sameId(device.userToyId, this.#selected))
    const target = list.findLast(device => sameId(device.toySn, targetToySn))
    this.#devices = list
    if (this.#selected === '' || !isListed) this.#select(list[0]?.userToyId ?? '')
    else if (target) this.#select(target.userToyId)
  }

  current = (): UserToyDevice | undefined =>
    this.#devices.find(device => sameId(device.userToyId, this.#selected))

  getToyIdList = (): (number | string)[] => this.#devices.map(device => device.userToyId)

  clear() {
    this.#devices = []
    this.#select('')
  }

  #select(id: number | string) {
    if (sameId(id, this.#selected)) return
    this.#selected = id
    appEvents.emit('EVENT_TOLVI_SEL_CHANGED')
  }
}

export const DeviceStore = new SelectedDevices()
