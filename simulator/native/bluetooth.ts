import { reaction, when } from 'mobx'
import { Scope } from '../../src/core/Scope'
import type { Bluetooth, BluetoothState } from '../../src/native/bluetooth'
import { surroundings } from '../badge/Surroundings'
import { androidVersion, isAndroid } from '../phone/address'
import { bluetooth, location } from '../phone/switches'
import { mayUseBluetooth, permissionEvents } from './permissions'

/** Connects to the simulated devices around the phone. */
export function openBluetooth(): Bluetooth {
  const life = new Scope()
  // Closes open links when the phone's page is closed: the device would stay taken.
  if (typeof window !== 'undefined') {
    window.addEventListener('pagehide', life.end)
    life.own(() => window.removeEventListener('pagehide', life.end))
  }
  return {
    watchState(listener) {
      const watching = new Scope()
      let stop = () => {}
      const tell = async () => {
        const isAllowed = await mayUseBluetooth()
        const state = (): BluetoothState => {
          if (!isAllowed) return 'Unauthorized'
          return bluetooth.isOn ? 'PoweredOn' : 'PoweredOff'
        }
        stop()
        if (!watching.isEnded) stop = watching.own(reaction(state, listener, { fireImmediately: true }))
      }
      watching.own(permissionEvents.on('allowed', tell))
      void tell()
      return life.own(watching.end)
    },
    scan(service, found, failed) {
      const known = new Set<string>()
      const look = () => {
        for (const { id, name, announced } of surroundings.devices) {
          if (known.has(id) || !announced.includes(service) || !bluetooth.isOn) continue
          known.add(id)
          found({ id, name })
        }
      }
      const scan = new Scope()
      if (isAndroid && androidVersion < 31 && !location.isOn)
        scan.after(0, () => failed({ message: 'Location services are disabled', isLocationOff: true }))
      else {
        scan.own(surroundings.events.on('announced', look))
        scan.after(0, look)
      }
      return life.own(scan.end)
    },
    connect({ id }) {
      const link = new Scope()
      const there = () =>
        [...surroundings.devices].find(device => device.id === id && device.announced.length > 0)
      /** iOS waits until the device appears, and reports nothing if the attempt is cancelled. */
      const appearance = () =>
        new Promise<void>(resolve => {
          link.own(surroundings.events.on('announced', () => there() && resolve()))
        })
      let lost: ((reason?: string) => void) | undefined
      const open = async () => {
        if (!isAndroid && bluetooth.isOn && !there()) await appearance()
        const device = there()
        if (!device || !bluetooth.isOn) throw new Error('The device can’t be reached')
        const lose = () => {
          const tell = lost
          link.end()
          tell?.(`${device.name} was disconnected`)
        }
        const line = await device.connect(lose)
        link.own(line.close)
        if (!bluetooth.isOn) {
          link.end()
          throw new Error('Bluetooth was switched off')
        }
        link.own(when(() => !bluetooth.isOn, lose))
        return line
      }
      const line = open()
      link.own(() => {
        lost = undefined
      })
      return {
        opened: line.then(() => {}),
        read: async (...what) => (await line).read(...what),
        write: async (...what) => (await line).write(...what),
        onLost(listener) {
          lost = listener
        },
        close: life.own(link.end),
      }
    },
    askToSwitchOn: () => bluetooth.offer(),
    close: life.end,
  }
}
