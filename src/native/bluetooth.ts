import { NativeModules } from 'react-native'
import { BleErrorCode, BleManager, ScanMode, type State } from 'react-native-ble-plx'
import { background } from '../core/background'
import { Scope } from '../core/Scope'
import { isAndroid } from './platform'

export type BluetoothState = `${State}`

/** A device as it announces itself. */
export interface BluetoothDevice {
  id: string
  name: string | null
}

/** Why a look for devices has ended. */
export interface BluetoothScanFailure {
  message: string
  /** Android before 12 looks for devices only while the phone's location is switched on. */
  isLocationOff: boolean
}

/** A connection, from the first attempt on. Values travel as Base64. */
export interface BluetoothLink {
  /** Resolves when it stands. An iPhone waits for its device for ever; `close` ends that, perhaps without a word here. */
  readonly opened: Promise<void>
  /** Null when the device has nothing to say. */
  read(service: string, characteristic: string): Promise<string | null>
  /** Resolves when the device has taken the value. */
  write(service: string, characteristic: string, value: string): Promise<void>
  /** The device has gone. Not called after `close`. */
  onLost(listener: (reason?: string) => void): void
  /** Also when the device has gone already. */
  close(): void
}

/** The phone's Bluetooth, as one screen uses it. */
export interface Bluetooth {
  /** Tells the present state soon, and every change. Returns the function that stops listening. */
  watchState(listener: (state: BluetoothState) => void): () => void
  /** Looks for devices that offer a service, telling of each once. Returns the function that stops looking. */
  scan(
    service: string,
    found: (device: BluetoothDevice) => void,
    failed: (failure: BluetoothScanFailure) => void,
  ): () => void
  connect(device: BluetoothDevice): BluetoothLink
  /** Android shows its question whether Bluetooth may be switched on; other systems have none. */
  askToSwitchOn(): void
  /** Ends all that was begun here, links too. */
  close(): void
}

/** Enough for a network's name and password in one piece. */
const MTU = 128

/** One for all screens: the library would end a screen's client together with that of the screen before. */
let client: BleManager | undefined
/** The scan that runs now; the library knows one at a time. */
let scanning: object | undefined

export function openBluetooth(): Bluetooth {
  client ??= new BleManager()
  const manager = client
  const life = new Scope()
  const stopScan = () => {
    scanning = undefined
    background(manager.stopDeviceScan(), 'ending the look for Bluetooth devices')
  }
  return {
    watchState(listener) {
      let last: State | undefined
      const hear = (state: State) => {
        // The answer to the first question and the first change may say the same.
        if (state !== last) listener(state)
        last = state
      }
      return life.own(manager.onStateChange(hear, true))
    },
    scan(service, found, failed) {
      // The library would go on telling whoever began the scan before.
      if (scanning) stopScan()
      const own = {}
      scanning = own
      const started = manager.startDeviceScan(
        [service],
        { allowDuplicates: false, scanMode: ScanMode.Balanced },
        (error, device) => {
          if (device) return found({ id: device.id, name: device.name })
          const isLocationOff = error?.errorCode === BleErrorCode.LocationServicesDisabled
          failed({ message: error?.message ?? '', isLocationOff })
        },
      )
      background(started, 'looking for Bluetooth devices')
      return life.own(() => {
        if (scanning === own) stopScan()
      })
    },
    connect({ id }) {
      const link = new Scope()
      const close = life.own(link.end)
      link.own(() => {
        // It may have gone by itself.
        manager.cancelDeviceConnection(id).catch(() => {})
      })
      const open = async () => {
        try {
          await manager.connectToDevice(id)
          await manager.discoverAllServicesAndCharacteristicsForDevice(id)
        } catch (error) {
          close()
          throw error
        }
        // Where it is refused, values go in pieces.
        manager.requestMTUForDevice(id, MTU).catch(() => {})
      }
      return {
        opened: open(),
        read: async (service, characteristic) =>
          (await manager.readCharacteristicForDevice(id, service, characteristic)).value,
        async write(service, characteristic, value) {
          await manager.writeCharacteristicWithResponseForDevice(id, service, characteristic, value)
        },
        onLost: listener =>
          void link.own(manager.onDeviceDisconnected(id, error => listener(error?.message))),
        close,
      }
    },
    askToSwitchOn() {
      if (isAndroid) NativeModules.CommonRNModule?.enableBLE?.()
    },
    close: life.end,
  }
}
