import type { OutgoingFrame } from '../src/page/chat/frames'
import type { Device, Person, Records } from './Records'
import type { Sandbox } from './Sandbox'
import type { ChatSession } from './socket/ChatSession'

export interface Wifi {
  ssid: string
  password: string
}

/** How a badge reaches its servers, as it tells them. */
export interface NetworkReport {
  network: 'WIFI' | '4G'
  /** The Wi-Fi that it is in. */
  ssid: string
  /** All that it knows. */
  ssids: string[]
  /** What came of the last order to change. */
  outcome?: 'joined' | 'refused'
}

/** What a badge says on the chat socket besides what phones say there. */
export type BadgeFrame = { type: 'iot' } & ({ network: NetworkReport } | { bound: true })

/** What only a badge is ordered on the chat socket. */
export type BadgeOrder =
  | { method: 'OpenWifi'; parameters: Wifi }
  | { method: 'CloseWifi' | 'FormatSdCard'; parameters: object }
  | { method: 'ForgetWifi'; parameters: { ssid: string } }

/** What the servers know of a badge beyond what they know of a phone. */
export interface Badge {
  flag: 'badge'
  role?: number
  /** Passwords that passed through here. */
  wifis: Wifi[]
  report?: NetworkReport
  /** 0 as long as it changes its network, 1 when it did, 2 when it couldn't. */
  switchStatus: 0 | 1 | 2
  screenOff: string
  screenOffShutDown: string
  sdcardUsedMB: number
  aiMode: 'cloud' | 'openclaw'
  aiToken: string
  /** The agent that its owner installed has called. */
  hasAgent: boolean
}

/** A computer that somebody signed in with its code. */
export interface Computer {
  flag: 'virtual_pc'
  /** The program that shows the code. */
  program: string
  signedInAt: number
}

/** Time in which a computer comes up after it was signed in. */
const COMPUTER_STARTS = 2500

const hex = (value: number) => value.toString(16).toUpperCase()

/** The things that are no phones: badges, and computers that wait for somebody to sign them in. */
export class Badges {
  readonly #sandbox: Pick<Sandbox, 'records' | 'chats' | 'pace' | 'welcome'>
  /** Programs on computers that are running now, and how to tell them who signed them in; nobody, in the end. */
  readonly #programs = new Map<string, (by: { name: string }) => void>()

  constructor(sandbox: Pick<Sandbox, 'records' | 'chats' | 'pace' | 'welcome'>) {
    this.#sandbox = sandbox
  }

  get #records(): Records {
    return this.#sandbox.records
  }

  /** A badge leaves the factory; one that is known stays as it is. */
  make(macId = this.#nextMac()): Device {
    const known = this.#records.device(macId)
    if (known) return known
    const digits = macId.replaceAll(':', '').slice(-6)
    return this.#add(macId, `TLV${digits}`, macId, {
      flag: 'badge',
      wifis: [],
      switchStatus: 1,
      screenOff: '30',
      screenOffShutDown: '600',
      sdcardUsedMB: 10_528,
      aiMode: 'cloud',
      aiToken: `agent-${digits.toLowerCase()}-${hex(this.#records.nextId()).toLowerCase()}`,
      hasAgent: false,
    })
  }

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

  /** The device's own connection, when it is online. */
  line = ({ macId }: Device): ChatSession | undefined =>
    [...this.#sandbox.chats].find(chat => chat.device.macId === macId)

  isOnline = (device: Device): boolean => {
    const { thing } = device
    if (thing?.flag !== 'virtual_pc') return this.line(device) !== undefined
    return (
      this.#programs.has(thing.program) &&
      Date.now() - thing.signedInAt >= COMPUTER_STARTS * this.#sandbox.pace
    )
  }

  /** The badge speaks of itself; false when the frame is one that phones send, too. */
  hear(device: Device, frame: OutgoingFrame | BadgeFrame): boolean {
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

  /** Somebody's own agent calls with a badge's token, as the install command makes it do. */
  callAgent(token: string) {
    const badge = this.byToken(token)
    if (!badge) throw new Error('token names no badge')
    badge.hasAgent = true
    this.#records.changed()
  }

  // Computers

  /** A program on a computer shows its code and waits. Returns what ends that. */
  run(program: string, signedIn: (by: { name: string }) => void): () => void {
    this.#programs.set(program, signedIn)
    const computer = this.#records.devices.find(
      ({ thing }) => thing && 'program' in thing && thing.program === program,
    )
    const owner = this.#records.person(computer?.owner)
    if (owner) signedIn({ name: owner.name })
    return () => void this.#programs.delete(program)
  }

  /** Its program shows the code again. */
  signOut({ program }: Computer) {
    this.#programs.get(program)?.({ name: '' })
  }

  /** Signs a program in, as one of the person's computers or as a new one. */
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
