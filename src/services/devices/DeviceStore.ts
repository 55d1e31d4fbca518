import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import type { UserToyDevice } from './DeviceListService'

/** The user's devices as the home screen last synchronised them, and the one that is selected. */
export class SelectedDevices {
  #devices: readonly UserToyDevice[] = []
  /** The selected one's `userToyId`; empty when there is none. */
  #selected: number | string = ''

  /**
   * The target is the serial number to select. It counts only while the device that was selected before is still
   * listed; else the first one is selected.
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
