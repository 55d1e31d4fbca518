import fs from 'node:fs'
import path from 'node:path'
import { createLog } from '../src/core/log'
import { Scope } from '../src/core/Scope'
import type { Badge, Computer } from './Badges'
import type { Income } from './income/Income'
import type { Movement } from './Ledger'
import type { MomentsOf } from './Moments'
import type { HeldProp, PropUse } from './Props'
import { randomText } from './randomText'
import type { BadgeOrder } from './shop/badgeOrders'
import type { Recharge } from './shop/Recharges'
import type { Tie } from './Ties'
import type { ClonedVoice } from './works/clonedVoices'
import type { Work } from './works/Work'

const log = createLog('Sandbox')

export type Provider = 'apple' | 'google' | 'facebook'

/** A round of a conversation, as the history shows it. */
export interface Round {
  /** Names the message when the phone asks about it again. */
  id: string
  role: number
  at: number
  said: string
  photo?: string
  answered: string
  /** The role's line, so that it can be spoken again. */
  line: string
}

/** Somebody who uses the app. A guest is a person too, known by the phone only. */
export interface Person {
  id: number
  isGuest: boolean
  name: string
  /** Object key of an uploaded picture. */
  avatar?: string
  mobile?: string
  email?: string
  linked: Partial<Record<Provider, string>>
  /** Has not chosen the welcome gift yet. */
  isNew: boolean
  /** The role that was chosen then; whoever knows the app for longer has had several from the start. */
  gift?: number
  /** The day on which each role last spoke first. Nobody waits for those who never had it. */
  met?: Record<number, string>
  /** Absent until they have said so. */
  gender?: 'male' | 'female' | 'teenager'
  /** Real name and identity number, as far as they may be shown. */
  certified?: { name: string; idNumber: string }
  /** By whose code they came. */
  inviter?: { id: number; at: number }
  /** Shows that the account's address was just proven. */
  proof?: string
  /** The account is deleted then, unless its owner signs in again. */
  leavesAt?: number
  /** The role on the home screen. */
  role?: number
  /** Roles that were taken off the home screen. */
  hidden: number[]
  /** Roles that were locked. */
  unlocked: number[]
  /** What the person has with each role. */
  ties?: Record<number, Tie>
  props?: HeldProp[]
  propUses?: PropUse[]
  /** Conversations of a pack that are left. */
  turns?: number
  /** Where each role is, and until when. */
  scenes: Record<number, { id: string; until: number }>
  /** What each role said last, newest last: it does not repeat itself. */
  lines: Record<number, string[]>
  rounds: Round[]
  /** What roles said before anybody had said anything. */
  greetings?: Round[]
  /** Messages that a guest may still send. */
  trials: number
  diamonds: number
  /** Oldest first; `Ledger.ts` writes them. */
  movements?: Movement[]
  /** What the person's own roles bring in. */
  income?: Income
  /** Orders of diamonds. */
  recharges?: Recharge[]
  badgeOrders?: BadgeOrder[]
  /** Chat pass, with the time of its end. */
  pass?: { tier: string; until: number }
  photos: { id: number; key: string }[]
  /** Pictures that roles offered; the clear one belongs to whoever paid. */
  offers: { id: number; role: number; index: number; at: number; seenAt?: number; isUnlocked: boolean }[]
  wantsMoments: boolean
  /** What roles posted for the person. */
  moments?: MomentsOf
  /** Pictures and films that are being made. */
  orders: {
    role: number
    kind: 'selfie' | 'drama'
    until: number
    isWide?: boolean
    seconds?: number
    /** Object key of the portrait that is on it, too. */
    portrait?: string
  }[]
  /** Length of a role's films. */
  videoSeconds: Record<number, number>
  /** Roles that the person makes. */
  works?: Work[]
  voices?: ClonedVoice[]
  /** Days on which the daily reward was taken: `2026-01-31`. */
  checkins: string[]
  /** So many days came sooner than the calendar says. */
  daysAhead?: number
}

/** The phone as the chat knows it: a badge without a body. */
export interface Device {
  clientId: string
  toySn: string
  macId: string
  userToyId: string
  name: string
  createdAt: number
  guest: number
  /** Whoever signed in on this phone. */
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
  /** Session token to person. */
  sessions: Record<string, number>
}

const SAVE_AFTER = 200

/** Who uses the sandbox and what they did. With a folder it is still there after a restart. */
export class Records {
  #data: Data = { version: 1, lastId: 10_000_000, people: {}, devices: {}, sessions: {} }
  readonly #file?: string
  #saving?: Scope

  constructor(folder?: string) {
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

  get people(): Person[] {
    return Object.values(this.#data.people)
  }

  person(id: unknown): Person | undefined {
    return this.#data.people[String(id)]
  }

  get devices(): Device[] {
    return Object.values(this.#data.devices)
  }

  device(clientId: string): Device | undefined {
    return this.#data.devices[clientId]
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

  /** On all of somebody's phones. */
  endSessionsOf({ id }: Person): void {
    const others = Object.entries(this.#data.sessions).filter(([, person]) => person !== id)
    this.#data.sessions = Object.fromEntries(others)
    this.changed()
  }

  /** Phones are nobody's then, as after signing out. */
  endAllSessions(): void {
    this.#data.sessions = {}
    for (const device of this.devices) if (!device.thing) device.owner = undefined
    this.changed()
  }

  /** To be called after every change: it is written soon, together with what follows. */
  changed = (): void => {
    if (!this.#file || this.#saving) return
    this.#saving = new Scope()
    this.#saving.after(SAVE_AFTER, this.save)
  }

  save = (): void => {
    this.#saving?.end()
    this.#saving = undefined
    if (!this.#file) return
    // Never half a file, whenever the process ends.
    fs.writeFileSync(`${this.#file}.new`, JSON.stringify(this.#data))
    fs.renameSync(`${this.#file}.new`, this.#file)
  }
}
