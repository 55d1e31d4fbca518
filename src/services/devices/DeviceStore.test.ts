import { expect, test } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import type { UserToyDevice } from './DeviceListService'
import { SelectedDevices } from './DeviceStore'

const device = (name: string, userToyId: number | string = name): UserToyDevice => ({
  id: name,
  toySn: `sn-${name}`,
  userToyId,
})

test('a selection follows the lists that the home screen brings', () => {
  const store = new SelectedDevices()
  let changes = 0
  const stop = appEvents.on('EVENT_TOLVI_SEL_CHANGED', () => changes++)
  const [a, b, c] = [device('a'), device('b'), device('c', 3)]
  const steps: [
    UserToyDevice[],
    target: string | undefined,
    selected: string | undefined,
    changes: number,
  ][] = [
    [[a, b], 'sn-b', 'a', 1],
    [[a, b], 'sn-b', 'b', 2],
    [[c], 'sn-c', 'c', 3],
    [[{ ...c, userToyId: '3' }], undefined, 'c', 3],
    [[], undefined, undefined, 4],
    [[], undefined, undefined, 4],
  ]
  for (const [list, targetToySn, selected, expected] of steps) {
    store.setDevicesList(list, { targetToySn })
    expect([store.current()?.id, changes]).toEqual([selected, expected])
  }
  stop()
})
