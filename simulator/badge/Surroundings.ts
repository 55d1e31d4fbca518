import { Emitter } from '../../src/core/Emitter'

/** A Bluetooth device as a phone finds it. */
export interface RadioDevice {
  readonly id: string
  readonly name: string
  /** The services that it announces; none while nobody can find it. */
  readonly announced: readonly string[]
  /** Fails when it is gone or taken. `lost` is called when the device ends the link, not when the phone does. */
  connect(lost: () => void): Promise<RadioLink>
}

/** Values are Base64, as phones carry them. */
export interface RadioLink {
  read(service: string, characteristic: string): Promise<string | null>
  write(service: string, characteristic: string, value: string): Promise<void>
  close(): void
}

interface WifiNetwork {
  ssid: string
  /** Empty for an open one. */
  password: string
}

/** What lies around the simulated phone: devices on the air, networks, and what somebody holds before the camera. */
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
    /** Somebody has paid for a badge. */
    ordered: []
  }>()

  /** The code on the thing that is held before the phone's camera; empty when there is none. */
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

/** The frame's, when there is one around this phone. */
export const surroundings: Surroundings =
  (typeof window === 'undefined' ? undefined : window.parent.surroundings) ?? new Surroundings()
