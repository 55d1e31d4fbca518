import { Emitter } from '../../src/core/Emitter'

export interface RadioDevice {
  readonly id: string
  readonly name: string
  /** UUIDs of the advertised services; empty while the device can't be found. */
  readonly announced: readonly string[]
  /**
   * Rejects if the device is out of range or connected to another phone. `lost` runs when the device closes the link,
   * not when the phone does.
   */
  connect(lost: () => void): Promise<RadioLink>
}

/** Values are Base64 text. */
export interface RadioLink {
  read(service: string, characteristic: string): Promise<string | null>
  write(service: string, characteristic: string, value: string): Promise<void>
  close(): void
}

interface WifiNetwork {
  ssid: string
  /** Empty for an open network. */
  password: string
}

/** What surrounds the simulated phone: Bluetooth devices, Wi-Fi networks, and the code in front of its camera. */
export class Surroundings {
  readonly devices = new Set<RadioDevice>()
  networks: WifiNetwork[] = [
    { ssid: 'Lamplighter', password: 'moonlight' },
    { ssid: 'Harbour office', password: 'seven tides' },
    { ssid: 'Cafe Pinhão', password: '' },
  ]
  #heldCode = ''
  readonly events = new Emitter<{
    announced: []
    held: [code: string]
    camera: [isOpen: boolean]
    /** Fires when a badge was paid for. */
    ordered: []
  }>()

  /** The code in front of the phone's camera; empty without one. */
  get heldCode() {
    return this.#heldCode
  }

  hold(code: string) {
    this.#heldCode = code
    this.events.emit('held', code)
  }
}

declare global {
  interface Window {
    surroundings?: Surroundings
  }
}

/** Shared with the page around the phone, where there is one. */
export const surroundings: Surroundings =
  (typeof window === 'undefined' ? undefined : window.parent.surroundings) ?? new Surroundings()
