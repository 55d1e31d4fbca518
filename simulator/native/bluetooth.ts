import { reaction, when } from 'mobx'
import { Scope } from '../../src/core/Scope'
import type { Bluetooth, BluetoothState } from '../../src/native/bluetooth'
import { surroundings } from '../badge/Surroundings'
import { bluetooth, offerBluetooth } from '../phone/bluetoothSwitch'
import { mayUseBluetooth, permissionEvents } from './permissions'

/** Finds and reaches what lies around the simulated phone. */
export function openBluetooth(): Bluetooth {
  const life = new Scope()
  // A phone that is put away mid-talk leaves no device taken.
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
          return bluetooth.get() ? 'PoweredOn' : 'PoweredOff'
        }
        stop()
        if (!watching.isEnded) stop = watching.own(reaction(state, listener, { fireImmediately: true }))
      }
      watching.own(permissionEvents.on('allowed', tell))
      void tell()
      return life.own(watching.end)
    },
    scan(service, found) {
      const known = new Set<string>()
      const look = () => {
        for (const { id, name, announced } of surroundings.devices) {
          if (known.has(id) || !announced.includes(service) || !bluetooth.get()) continue
          known.add(id)
          found(null, { id, name })
        }
      }
      const scan = new Scope()
      scan.own(surroundings.events.on('announced', look))
      scan.after(0, look)
      return life.own(scan.end)
    },
    async connect({ id }) {
      const device = [...surroundings.devices].find(known => known.id === id)
      if (!device || !bluetooth.get()) throw new Error('The device can’t be reached')
      const link = new Scope()
      let lost: ((reason?: string) => void) | undefined
      const lose = () => {
        const tell = lost
        link.end()
        tell?.(`${device.name} was disconnected`)
      }
      const opened = await device.connect(lose)
      link.own(opened.close)
      link.own(when(() => !bluetooth.get(), lose))
      link.own(() => {
        lost = undefined
      })
      return {
        read: opened.read,
        write: opened.write,
        onLost(listener) {
          lost = listener
        },
        close: life.own(link.end),
      }
    },
    askToSwitchOn: offerBluetooth,
    close: life.end,
  }
}
