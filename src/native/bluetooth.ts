import { NativeModules } from 'react-native'
import { BleErrorCode, BleManager, ScanMode, type State } from 'react-native-ble-plx'
import { background } from '../core/background'
import { Scope } from '../core/Scope'
import { isAndroid } from './platform'

export type BluetoothState = `${State}`

/** A device that a scan has found. */
export interface BluetoothDevice {
  id: string
  name: string | null
}

/** Why a scan has ended. */
export interface BluetoothScanFailure {
  message: string
  /** Before Android 12 a scan requires that the phone's location is switched on. */
  isLocationOff: boolean
}

/** A connection to a device, from the first attempt on. Values are in Base64. */
export interface BluetoothLink {
  /**
   * Resolves once connected. An iPhone waits for the device without a time-out; after `close` this may stay pending.
   */
  readonly opened: Promise<void>
  /** Null if the device has no value. */
  read(service: string, characteristic: string): Promise<string | null>
  /** Resolves once the device has confirmed the value. */
  write(service: string, characteristic: string, value: string): Promise<void>
  /** Called when the connection is lost, but not after `close`. */
  onLost(listener: (reason?: string) => void): void
  /** Has no effect on a connection that is already lost. */
  close(): void
}

/** The phone's Bluetooth, for use by one screen. */
export interface Bluetooth {
  /** Calls `listener` with the current state soon, and on every change. Returns the function that removes it. */
  watchState(listener: (state: BluetoothState) => void): () => void
  /** Scans for devices that offer a service, and reports each once. Returns the function that stops the scan. */
  scan(
    service: string,
    found: (device: BluetoothDevice) => void,
    failed: (failure: BluetoothScanFailure) => void,
  ): () => void
  connect(device: BluetoothDevice): BluetoothLink
  /** Shows Android's dialog to switch Bluetooth on; other systems have none. */
  askToSwitchOn(): void
  /** Ends everything that was started here, connections included. */
  close(): void
}

/** Bytes; enough for a network's name and password in one piece. */
const MTU = 128

/** Never destroyed: the library's clients share one native module, so ending one would end those of other screens. */
let client: BleManager | undefined
/** The scan in progress; the library runs one at a time. */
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
        // The initial state and the first change may be the same.
        if (state !== last) listener(state)
        last = state
      }
      return life.own(manager.onStateChange(hear, true))
    },
    scan(service, found, failed) {
      // Otherwise the library would keep calling the functions of the previous scan.
      if (scanning) stopScan()
      const own = {}
      scanning = own
      const started = manager.startDeviceScan(
        [service],
        { allowDuplicates: false, scanMode: ScanMode.Balanced },
        (error, device) => {
          // `name` is the one that the phone remembers from earlier connections.
          if (device) return found({ id: device.id, name: device.localName ?? device.name })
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
        // The device may have disconnected by itself.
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
        // If this is refused, values are sent in pieces.
        manager.requestMTUForDevice(id, MTU).catch(() => {})
      }
      return {
        opened: open(),
        read: async (service, characteristic) =>
          (await manager.readCharacteristicForDevice(id, service, characteristic)).value,
        async write(service, characteristic, value) {
          await manager.writeCharacteristicWithResponseForDevice(id, service, characteristic, value)
        },
        onLost(listener) {
          const lost = manager.onDeviceDisconnected(id, error => {
            // The library calls this for later connections to the same device, too.
            close()
            listener(error?.message)
          })
          link.own(lost)
        },
        close,
      }
    },
    askToSwitchOn() {
      if (isAndroid) NativeModules.CommonRNModule?.enableBLE?.()
    },
    close: life.end,
  }
}
