import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import type { OS } from './systemModules'

/** What an app may find written on a phone whose storage is full. iPhones translate it. */
const NO_SPACE = {
  android: 'write failed: ENOSPC (No space left on device)',
  ios: 'Auf dem Gerät ist kein Speicherplatz mehr verfügbar.',
}

/** In bytes. A disk with less can be read, but neither changed nor emptied. */
const PAGE = 4096

/** The phone's storage with the app's files and values. It outlives the app: a second phone with it is the next start. */
export class Disk {
  readonly folder = fs.mkdtempSync(path.join(os.tmpdir(), 'sorvik-phone-'))
  /** Bytes that can still be written. */
  room = Number.POSITIVE_INFINITY
  readonly values: Map<string, string>

  constructor(values: Record<string, string> = {}) {
    this.values = new Map(Object.entries(values))
  }

  get isFull() {
    return this.room < PAGE
  }

  /** Writes as much as fits. Returns false if that isn't all. */
  write(place: string, bytes: Uint8Array, flag: 'a' | 'w' = 'a'): boolean {
    const fitting = bytes.subarray(0, this.room)
    this.room -= fitting.length
    fs.writeFileSync(place, fitting, { flag })
    return fitting.length === bytes.length
  }

  remove(place: string) {
    const files = fs.statSync(place).isDirectory() ? fs.globSync(`${place}/**/*`) : [place]
    for (const file of files) this.room += fs.statSync(file).size
    fs.rmSync(place, { recursive: true })
  }

  end = () => fs.rmSync(this.folder, { recursive: true })
}

/** Throws what a native module throws when `isWritten` is false. */
export function demand(system: OS, isWritten: boolean) {
  if (!isWritten) throw new Error(`The call has been rejected.\n→ Caused by: ${NO_SPACE[system]}`)
}
