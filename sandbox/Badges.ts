import type { OutgoingFrame } from '../src/page/chat/frames'
import type { Device, Person, Records } from './Records'
import type { Sandbox } from './Sandbox'
import type { ChatSession } from './socket/ChatSession'

export interface Wifi {
  ssid: string
  password: string
}

/** A badge's own report of its connection. */
export interface NetworkReport {
  network: 'WIFI' | '4G'
  /** Name of the current Wi-Fi; empty on 4G. */
  ssid: string
  /** Names of all stored networks. */
  ssids: string[]
  /** Result of the last command to change the network. */
  outcome?: 'joined' | 'refused'
}

/** Frames on the chat socket that only badges send. */
export type BadgeFrame = { type: 'iot' } & ({ network: NetworkReport } | { bound: true })

/** Commands on the chat socket that only badges receive. */
export type BadgeCommand =
  | { method: 'OpenWifi'; parameters: Wifi }
  | { method: 'CloseWifi' | 'FormatSdCard'; parameters: object }
  | { method: 'ForgetWifi'; parameters: { ssid: string } }

/** The part of a badge's record that phones don't have. */
export interface Badge {
  flag: 'badge'
  role?: number
  /** Networks whose passwords were sent through the relay. */
  wifis: Wifi[]
  report?: NetworkReport
  /** 0 while the badge changes its network, 1 after a success, 2 after a failure. */
  switchStatus: 0 | 1 | 2
  screenOff: string
  screenOffShutDown: string
  sdcardUsedMB: number
  aiMode: 'cloud' | 'openclaw'
  aiToken: string
  /** The owner's AI agent has connected with the token. */
  hasAgent: boolean
}

/** A computer that was signed in by its code. */
export interface Computer {
  flag: 'virtual_pc'
  /** Client id of the program that shows the code. */
  program: string
  signedInAt: number
}

/** Milliseconds from signing a computer in until it is online. */
const COMPUTER_STARTS = 2500

const digitsOf = (macId: string) => macId.replaceAll(':', '').slice(-6)
const hex = (value: number) => value.toString(16).toUpperCase()

/** The devices that aren't phones: badges, and computers that are signed in by a code. */
export class Badges {
  readonly #sandbox: Pick<Sandbox, 'records' | 'chats' | 'pace' | 'welcome'>
  /**
   * Callbacks of the running programs by client id. They get the name of the user who signed in, and an empty one at
   * sign-out.
   */
  readonly #programs = new Map<string, (by: { name: string }) => void>()

  constructor(sandbox: Pick<Sandbox, 'records' | 'chats' | 'pace' | 'welcome'>) {
    this.#sandbox = sandbox
  }

  get #records(): Records {
    return this.#sandbox.records
  }

  /** Returns the badge with this MAC address; makes one if there is none. */
  make(macId = this.#nextMac()): Device {
    const known = this.#records.device(macId)
    if (known) return known
    return this.#add(macId, `TLV${digitsOf(macId)}`, macId, this.#asNew(macId))
  }

  #asNew = (macId: string): Badge => ({
    flag: 'badge',
    wifis: [],
    switchStatus: 1,
    screenOff: '30',
    screenOffShutDown: '600',
    sdcardUsedMB: 10_528,
    aiMode: 'cloud',
    aiToken: `agent-${digitsOf(macId)}-${hex(this.#records.nextId())}`.toLowerCase(),
    hasAgent: false,
  })

  /** Prepares a badge for a new owner, who finds nothing of the last one. */
  give(device: Device, { id }: Person) {
    const { macId, thing } = device
    const report = thing?.flag === 'badge' ? thing.report : undefined
    Object.assign(device, { owner: id, isBound: false, name: '', thing: { ...this.#asNew(macId), report } })
  }

  /** False once the owner's account is deleted. */
  isBound = (device: Device): boolean => device.isBound && this.#records.ownerOf(device) !== undefined

  #nextMac() {
    const digits = hex(0x7c0000 + (this.#records.nextId() % 0x80000)).match(/../g)!
    return ['A4', 'CF', '12', ...digits].join(':')
  }

  #add(clientId: string, toySn: string, macId: string, thing: Badge | Computer): Device {
    const device: Device = {
      clientId,
      toySn,
      macId,
      userToyId: String(this.#records.nextId()),
      name: '',
      createdAt: Date.now(),
      guest: this.#sandbox.welcome({}).id,
      isBound: false,
      showsSchedule: true,
      thing,
    }
    this.#records.add({ device })
    return device
  }

  /** The device's chat socket; undefined while it is offline. */
  socketOf = ({ macId }: Device): ChatSession | undefined =>
    [...this.#sandbox.chats].find(chat => chat.device.macId === macId)

  isOnline = (device: Device): boolean => {
    const { thing } = device
    if (thing?.flag !== 'virtual_pc') return this.socketOf(device) !== undefined
    return (
      this.#programs.has(thing.program) &&
      Date.now() - thing.signedInAt >= COMPUTER_STARTS * this.#sandbox.pace
    )
  }

  /** Takes a frame that only badges send; returns false for all others. */
  receive(device: Device, frame: OutgoingFrame | BadgeFrame): boolean {
    if (device.thing?.flag !== 'badge') return false
    if ('network' in frame && typeof frame.network === 'object') {
      const { outcome, ...report } = frame.network
      device.thing.report = report
      if (outcome) device.thing.switchStatus = outcome === 'joined' ? 1 : 2
    } else if ('bound' in frame) Object.assign(device, { isBound: true, createdAt: Date.now() })
    else return false
    this.#records.changed()
    return true
  }

  byToken = (token: string): Badge | undefined =>
    this.#records.devices
      .map(({ thing }) => thing)
      .find((thing): thing is Badge => thing?.flag === 'badge' && thing.aiToken === token)

  /** Connects an AI agent to the badge with this token, as the install command does. */
  callAgent(token: string) {
    const badge = this.byToken(token)
    if (!badge) throw new Error('token names no badge')
    badge.hasAgent = true
    this.#records.changed()
  }

  // Computers

  /**
   * Registers a program that shows its code; returns a function that removes it. `signedIn` runs at once if the program
   * is signed in already.
   */
  run(program: string, signedIn: (by: { name: string }) => void): () => void {
    this.#programs.set(program, signedIn)
    const computer = this.#records.devices.find(
      ({ thing }) => thing && 'program' in thing && thing.program === program,
    )
    const owner = this.#records.person(computer?.owner)
    if (owner) signedIn({ name: owner.name })
    return () => void this.#programs.delete(program)
  }

  /** Makes the program show its code again. */
  signOut({ program }: Computer) {
    this.#programs.get(program)?.({ name: '' })
  }

  /** Signs a program in: as the computer `toySn`, or as a new one. */
  signIn(person: Person, program: string, toySn?: string): Device {
    const known = toySn ? this.#records.devices.find(device => device.toySn === toySn) : undefined
    const thing: Computer = { flag: 'virtual_pc', program, signedInAt: Date.now() }
    const id = this.#records.nextId()
    const device = known ?? this.#add(program, `VPC${id}`, `PC:${id}`, thing)
    Object.assign(device, { thing, owner: person.id, isBound: known !== undefined })
    this.#programs.get(program)?.({ name: person.name })
    return device
  }
}
