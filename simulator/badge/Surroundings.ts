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
  /** Empty for a hidden network. */
  ssid: string
  /** Empty for an open network. */
  password: string
  /** A Wi-Fi for guests: lets a badge in, but not to its server, since nobody signs in there. */
  wantsSignIn?: boolean
}

/** What surrounds the simulated phone: Bluetooth devices, Wi-Fi networks, and the code in front of its camera. */
export class Surroundings {
  readonly devices = new Set<RadioDevice>()
  networks: WifiNetwork[] = [
    { ssid: 'Lamplighter', password: 'moonlight' },
    { ssid: 'Harbour office', password: 'seven tides' },
    { ssid: 'Cafe Pinhão', password: '' },
    { ssid: 'Harbour guests', password: '', wantsSignIn: true },
    { ssid: '', password: 'unlisted' },
  ]
  #heldCodes: readonly string[] = []
  readonly events = new Emitter<{
    announced: []
    held: [codes: readonly string[]]
    camera: [isOpen: boolean]
    /** Fires when a badge was paid for. */
    ordered: []
  }>()

  /** The codes in front of the phone's camera. */
  get heldCodes() {
    return this.#heldCodes
  }

  hold(...codes: string[]) {
    this.#heldCodes = codes
    this.events.emit('held', codes)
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
