import fs from 'node:fs'
import path from 'node:path'
import { createLog } from '../src/core/log'
import { Scope } from '../src/core/Scope'
import type { Badge, Computer } from './Badges'
import type { Income } from './income/Income'
import type { Movement } from './Ledger'
import type { MomentsOf } from './Moments'
import type { HeldProp, PropUse } from './Props'
import { Replica } from './Replica'
import { randomText } from './randomText'
import type { BadgeOrder } from './shop/badgeOrders'
import type { Recharge } from './shop/Recharges'
import type { Tie } from './Ties'
import type { ClonedVoice } from './works/clonedVoices'
import type { Work } from './works/Work'

const log = createLog('Sandbox')

export type Provider = 'apple' | 'google' | 'facebook'

/** A round of a conversation: the user's message and the reply. */
export interface Round {
  /** Message id; the phone sends the same one when it retries. */
  id: string
  role: number
  at: number
  said: string
  photo?: string
  answered: string
  /** Id of the role's line, so that it can be spoken again. */
  line: string
}

/** A user. Guests have a record, too, which only their phone knows. */
export interface Person {
  id: number
  isGuest: boolean
  name: string
  /** Object key of an uploaded picture. */
  avatar?: string
  mobile?: string
  email?: string
  linked: Partial<Record<Provider, string>>
  /** True until the user has chosen a role as the welcome gift. */
  isNew: boolean
  /** The role chosen as the welcome gift. Without one, the user owns every role that isn't locked. */
  gift?: number
  /** By role, the last day on which it greeted the user. Without this field no role does. */
  met?: Record<number, string>
  /** Absent until the user has chosen one. */
  gender?: 'male' | 'female' | 'teenager'
  /** Real name, and the masked identity number. */
  certified?: { name: string; idNumber: string }
  /** The user whose invitation code was entered. */
  inviter?: { id: number; at: number }
  /** Token for changing the account's address; issued after its current one was verified. */
  proof?: string
  /** Time at which the account is deleted, unless the user signs in again. */
  leavesAt?: number
  /** The active role. */
  role?: number
  /** Roles removed from the home screen. */
  hidden: number[]
  /** Ids of the unlocked roles. */
  unlocked: number[]
  /** By role: settings, trial and more. */
  ties?: Record<number, Tie>
  props?: HeldProp[]
  propUses?: PropUse[]
  /** Prepaid rounds of conversation. */
  turns?: number
  /** By role: its scene, and when that ends. */
  scenes: Record<number, { id: string; until: number }>
  /** By role: ids of its last lines, newest last, so that it doesn't repeat itself. */
  lines: Record<number, string[]>
  rounds: Round[]
  /** Lines with which roles started a conversation. */
  greetings?: Round[]
  /** Messages that a guest can still send. */
  trials: number
  diamonds: number
  /** Diamond history, oldest first; only `Ledger.ts` writes it. */
  movements?: Movement[]
  /** Earnings from published roles. */
  income?: Income
  /** Purchases of diamonds. */
  recharges?: Recharge[]
  badgeOrders?: BadgeOrder[]
  /** Chat pass, with its expiry time. */
  pass?: { tier: string; until: number }
  photos: { id: number; key: string }[]
  /** Photos that roles have offered for diamonds. */
  offers: { id: number; role: number; index: number; at: number; seenAt?: number; isUnlocked: boolean }[]
  wantsMoments: boolean
  /** Posts of the roles. */
  moments?: MomentsOf
  /** Selfies and dramas in the making. */
  orders: {
    role: number
    kind: 'selfie' | 'drama'
    until: number
    isWide?: boolean
    seconds?: number
    /** Object key of the user's portrait, if it is in the picture, too. */
    portrait?: string
  }[]
  /** By role: length of its films. */
  videoSeconds: Record<number, number>
  /** Roles that the user creates. */
  works?: Work[]
  voices?: ClonedVoice[]
  /** Days on which the daily reward was collected, as `2026-01-31`. */
  checkins: string[]
  /** Days by which `POST /sandbox/day` has advanced the user's date. */
  daysAhead?: number
}

/** A device on the chat socket: a phone, a badge or a computer. */
export interface Device {
  clientId: string
  toySn: string
  macId: string
  userToyId: string
  name: string
  createdAt: number
  guest: number
  /** Token with which somebody is signed in on the phone. */
  session?: string
  /** Id of the user to whom the badge or computer is bound. */
  owner?: number
  isBound: boolean
  showsSchedule: boolean
  /** Absent for phones. */
  thing?: Badge | Computer
}

interface Data {
  version: 1
  lastId: number
  people: Record<string, Person>
  /** By client id. */
  devices: Record<string, Device>
  /** User ids by session token. */
  sessions: Record<string, number>
}

const SAVE_AFTER = 200

const isHere = ({ leavesAt = Number.POSITIVE_INFINITY }: Person) => leavesAt > Date.now()

/** Users, devices and sessions. With a folder they survive a restart. */
export class Records {
  #data: Data = { version: 1, lastId: 10_000_000, people: {}, devices: {}, sessions: {} }
  readonly #file?: string
  readonly #isBehind: () => boolean
  /** For servers that are behind. */
  #replica?: Replica<Data>
  #saving?: Scope

  /** @param isBehind whether reads get changes late */
  constructor(folder?: string, isBehind = () => false) {
    this.#isBehind = isBehind
    if (!folder) return
    fs.mkdirSync(folder, { recursive: true })
    this.#file = path.join(folder, 'records.json')
    if (!fs.existsSync(this.#file)) return
    try {
      const data: Data = JSON.parse(fs.readFileSync(this.#file, 'utf8'))
      if (data.version === 1) this.#data = data
      else log.warn('records of another version are left alone; starting anew', { version: data.version })
    } catch {
      fs.renameSync(this.#file, `${this.#file}.damaged`)
      log.warn('records were damaged; they are kept beside the new ones')
    }
  }

  nextId = (): number => {
    this.changed()
    return ++this.#data.lastId
  }

  /** Everybody whose account isn't deleted. */
  get people(): Person[] {
    return Object.values(this.#data.people).filter(isHere)
  }

  person(id: unknown): Person | undefined {
    const person = this.#data.people[String(id)]
    return person && isHere(person) ? person : undefined
  }

  get devices(): Device[] {
    return Object.values(this.#data.devices)
  }

  device(clientId: string): Device | undefined {
    return this.#data.devices[clientId]
  }

  /** The user who is signed in on the phone, or to whom the badge or computer is bound. */
  ownerOf({ thing, owner, session = '' }: Device): Person | undefined {
    return thing ? this.person(owner) : this.session(session)
  }

  /** The device's owner, else its guest. */
  holderOf(device: Device): Person {
    return this.ownerOf(device) ?? this.person(device.guest)!
  }

  add(record: { person: Person } | { device: Device }): void {
    if ('person' in record) this.#data.people[record.person.id] = record.person
    else this.#data.devices[record.device.clientId] = record.device
    this.changed()
  }

  startSession(person: Person): string {
    const token = randomText()
    this.#data.sessions[token] = person.id
    this.changed()
    return token
  }

  session(token: string): Person | undefined {
    return this.person(this.#data.sessions[token])
  }

  endSession(token: string): void {
    delete this.#data.sessions[token]
    this.changed()
  }

  /** Ends the user's sessions on all phones. */
  endSessionsOf({ id }: Person): void {
    const others = Object.entries(this.#data.sessions).filter(([, person]) => person !== id)
    this.#data.sessions = Object.fromEntries(others)
    this.changed()
  }

  endAllSessions(): void {
    this.#data.sessions = {}
    this.changed()
  }

  /**
   * Reads the records; with servers that are behind, as before the changes of the last half second. What `read` itself
   * changes is lost then.
   */
  readLate<Answer>(read: () => Answer): Answer {
    const now = this.#data
    const earlier = this.#replica?.read()
    if (!earlier) return read()
    // All servers know at once who is signed in, and who is new.
    for (const device of Object.values(earlier.devices))
      device.session = now.devices[device.clientId]?.session
    this.#data = {
      ...now,
      people: { ...now.people, ...earlier.people },
      devices: { ...now.devices, ...earlier.devices },
    }
    try {
      return read()
    } finally {
      now.lastId = this.#data.lastId
      this.#data = now
    }
  }

  /** Called before each request, which may change something. */
  changing(): void {
    this.#replica = this.#isBehind() ? (this.#replica ?? new Replica()) : undefined
    this.#replica?.begin(this.#data)
  }

  /** Schedules a save; must be called after every change. */
  changed = (): void => {
    this.#replica?.update(this.#data)
    if (!this.#file || this.#saving) return
    this.#saving = new Scope()
    this.#saving.after(SAVE_AFTER, this.save)
  }

  save = (): void => {
    this.#saving?.end()
    this.#saving = undefined
    if (!this.#file) return
    // Written in two steps: the process may end while it writes.
    fs.writeFileSync(`${this.#file}.new`, JSON.stringify(this.#data))
    fs.renameSync(`${this.#file}.new`, this.#file)
  }
}
