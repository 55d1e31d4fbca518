/*
 * Runs a badge as a small state machine whose visible state is `face`. Two channels steer it:
 * Bluetooth writes go to `#obey`, chat frames to `#hear` and `#execute`, and both can reach the
 * same network methods, which hang up, join and dial again. `#power` holds the timers of starting
 * and joining, `#line` those of one connection, so ending a scope cancels what belongs to it. Once
 * the socket opens, `#greet` introduces the badge, the server's `hello` brings the session, and a
 * bound badge then asks for its role. `#rest` derives the idle screen from this state.
 */
import type { BadgeCommand, BadgeFrame, NetworkReport, Wifi } from '../../sandbox/Badges'
import { sandboxKeys } from '../../src/config/sandboxKeys'
import { Emitter } from '../../src/core/Emitter'
import { Scope } from '../../src/core/Scope'
import type { IncomingFrame, OutgoingFrame } from '../../src/page/chat/frames'
import type { RadioDevice, RadioLink, Surroundings } from './Surroundings'

const SERVICE = '0000B100-0000-1000-8000-00805F9B34FB'
const WRITE = '0000B101-0000-1000-8000-00805F9B34FB'
const READ = '0000B102-0000-1000-8000-00805F9B34FB'

// Milliseconds, as a real badge takes them.
const STARTING = 1500
const LINKING = 400
const TRANSFER = 700
const JOINING = 2000
const RECONNECT = 2000
const AGREEING = 800

/** Not shortened by `pace`: the words have to be read. */
const WORDS_STAY = 4000

/** Content of the round screen. */
export type Face =
  | { kind: 'off' | 'starting' | 'linked' | 'waiting' | 'offline' | 'bound' }
  | { kind: 'joining'; ssid: string }
  | { kind: 'refused'; ssid: string; why: 'password' | 'missing' }
  | { kind: 'code'; text: string }
  | { kind: 'role'; name: string; picture: string }

/** What the badge stores while it is off. */
export interface BadgeMemory {
  macId: string
  isOn: boolean
  isBound: boolean
  /** The network for the next start. */
  network?: '4G' | Wifi
  /**
   * The network joined last comes first, and joining one again moves it to the front instead of
   * adding it twice.
   */
  wifis: Wifi[]
}

type Command = BadgeCommand | { method: 'BadgeBind' | 'Unbind' | 'RoleBind' }

/** Failures on demand; each happens once. */
type BadgeTrouble =
  | 'loses the link in a transfer'
  | 'refuses a transfer'
  | 'says nothing of itself'
  | 'loses the link after a transfer'

interface BadgeLife {
  surroundings: Surroundings
  /** Origin of the server. */
  address: string
  WebSocket: new (url: string) => Pick<WebSocket, 'send' | 'close' | 'addEventListener'>
  language?: string
  /** Factor for all times: 1 is as slow as a real badge, 0 waits for nothing. */
  pace?: number
  /** Called when the stored state has changed. */
  remember?(memory: BadgeMemory): void
}

/**
 * `btoa` accepts characters up to 255, so the text is turned into UTF-8 bytes first: the "ã" of a
 * network name travels as the two bytes C3 A3. `fromBase64` reverses this and throws on bytes that
 * aren't valid UTF-8.
 */
const toBase64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))
const fromBase64 = (value: string) =>
  new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(atob(value), unit => unit.charCodeAt(0)))

/**
 * A simulated badge: takes its network over Bluetooth or from the server, connects to the chat socket, and speaks for
 * one role.
 */
export class Badge implements RadioDevice {
  readonly id: string
  readonly name: string
  face: Face = { kind: 'off' }
  /** The sentence that the role is saying. */
  words = ''
  readonly events = new Emitter<{ changed: [] }>()
  trouble?: BadgeTrouble
  readonly #life: BadgeLife
  readonly #memory: BadgeMemory
  /** Ends when the badge is switched off. */
  #power = new Scope()
  /** The connection to the server, also while it is being opened. */
  #line = new Scope()
  #socket?: InstanceType<BadgeLife['WebSocket']>
  #session = ''
  #isOnline = false
  /** Result of the last Wi-Fi that was sent over Bluetooth. */
  #wifi?: 'joining' | 'joined' | 'password' | 'missing'
  #isFar = false
  /**
   * Set as long as a phone is linked, so it doubles as the flag for that: it hides the badge from
   * further phones and selects the `linked` screen.
   */
  #dropLink?: () => void
  #role?: { name: string; picture: string }

  constructor(memory: Pick<BadgeMemory, 'macId'> & Partial<BadgeMemory>, life: BadgeLife) {
    // A shallow copy: later changes don't reach the caller's object, who learns of them through
    // `remember`. Given values replace the defaults.
    this.#memory = { isOn: false, isBound: false, wifis: [], ...memory }
    this.#life = life
    this.id = memory.macId
    // The suffix is the end of the address without colons: AA:BB:CC:DD:EE:F1 gives EEF1.
    this.name = `Tolvi-${memory.macId.replaceAll(':', '').slice(-4)}`
    life.surroundings.devices.add(this)
    if (this.#memory.isOn) this.#start()
  }

  get isOn() {
    return this.#memory.isOn
  }

  get isFar() {
    return this.#isFar
  }

  /** Presses the power button. */
  press() {
    this.#remember({ isOn: !this.isOn })
    if (this.isOn) this.#start()
    else this.#stop()
  }

  /** Moves the badge out of Bluetooth range, or back. */
  carry(isFar: boolean) {
    this.#isFar = isFar
    // The range has changed before the link drops, so the badge is already hidden when `lost`
    // runs. The chat socket isn't affected, and coming back doesn't restore the link: the phone
    // has to connect anew.
    if (isFar) this.#dropLink?.()
    this.#changed()
  }

  /** Final: the badge disappears. */
  end() {
    // Removed first, because `#stop` announces a change and listeners should no longer find the
    // badge then. `isOn` stays as it was in the memory, so a badge created from it later starts by
    // itself.
    this.#life.surroundings.devices.delete(this)
    this.#stop()
  }

  // Power

  #start(change = false) {
    this.#power = new Scope()
    this.#show({ kind: 'starting' })
    this.#power.after(this.#time(STARTING), () => void this.#goOnline(change ? 'joined' : undefined))
  }

  #stop() {
    this.#power.end()
    this.#hangUp()
    this.#dropLink?.()
    this.#show({ kind: 'off' })
  }

  #time = (milliseconds: number) => milliseconds * (this.#life.pace ?? 1)

  #remember(change: Partial<BadgeMemory>) {
    Object.assign(this.#memory, change)
    this.#life.remember?.(this.#memory)
  }

  #show(face: Face) {
    this.face = face
    this.#changed()
  }

  #changed() {
    this.events.emit('changed')
    // What is announced depends on power, range, link and screen, so a change of the badge is
    // passed on to the surroundings as well.
    this.#life.surroundings.events.emit('announced')
  }

  /** Shows the screen of an idle badge. */
  #rest() {
    const { isBound, macId, network } = this.#memory
    // Without a connection, a linked phone takes precedence over a stored network. With one, an
    // unbound badge shows its code, and a bound one its role as soon as the server has named it.
    if (!this.#isOnline)
      return this.#show({ kind: this.#dropLink ? 'linked' : network ? 'offline' : 'waiting' })
    if (!isBound)
      return this.#show({
        kind: 'code',
        text: `${this.#life.address}/badge?mac=${encodeURIComponent(macId)}`,
      })
    this.#show(this.#role ? { kind: 'role', ...this.#role } : { kind: 'bound' })
  }

  // Bluetooth

  get announced() {
    return this.isOn && !this.#isFar && !this.#dropLink && this.face.kind !== 'starting' ? [SERVICE] : []
  }

  async connect(lost: () => void): Promise<RadioLink> {
    const failed = () => new Error(`${this.name} can’t be reached`)
    if (!this.announced.length) throw failed()
    let isOpen = true
    // Shared by both ways of ending a link: the phone's own `close` stops here, while `#dropLink`
    // also calls `lost`. The flag is cleared before `#rest`, which would otherwise choose `linked`
    // again.
    const close = () => {
      isOpen = false
      this.#dropLink = undefined
      if (this.face.kind === 'linked') this.#rest()
      else this.#changed()
    }
    // Set before the first pause, so a second phone that tries during the 400 ms of linking is
    // already turned away.
    this.#dropLink = () => {
      close()
      lost()
    }
    if (!this.#isOnline) this.#rest()
    await new Scope().pause(this.#time(LINKING))
    if (!isOpen) throw failed()
    const check = (given: string, wanted: string) => {
      if (!isOpen) throw new Error(`${this.name} was disconnected`)
      if (given !== `${SERVICE} ${wanted}`) throw new Error('There is no such characteristic')
    }
    return {
      read: async (service, characteristic) => {
        check(`${service} ${characteristic}`, READ)
        if (this.#takeTrouble('says nothing of itself')) return null
        const net = this.#memory.network === '4G' ? '4G' : 'WIFI'
        return toBase64(JSON.stringify({ dev: this.id, net, wifi: this.#wifi }))
      },
      write: async (service, characteristic, value) => {
        check(`${service} ${characteristic}`, WRITE)
        const command: unknown = JSON.parse(fromBase64(value))
        // The link breaks before the pause, so the phone waits out the transfer and the second
        // `check` then rejects the write. The command isn't obeyed, and the badge stays out of
        // range until `carry(false)`.
        if (this.#takeTrouble('loses the link in a transfer')) this.carry(true)
        await new Scope().pause(this.#time(TRANSFER))
        check(`${service} ${characteristic}`, WRITE)
        if (this.#takeTrouble('refuses a transfer')) throw new Error('The write was refused')
        // Not awaited: the write succeeds once the command has arrived, long before a network is
        // joined. The phone learns the result from `wifi` in a later read.
        this.#obey(command as { ssid?: string; pwd?: string; action?: string })
        if (this.#takeTrouble('loses the link after a transfer')) this.carry(true)
      },
      close: () => {
        if (isOpen) close()
      },
    }
  }

  #takeTrouble(kind: BadgeTrouble) {
    if (this.trouble !== kind) return false
    this.trouble = undefined
    return true
  }

  #obey({ ssid, pwd, action }: { ssid?: string; pwd?: string; action?: string }) {
    // Switching to mobile wins over a network name in the same command. A missing password counts
    // as empty, which fits an open network.
    if (action === 'switch_network') this.#restartWith('4G')
    else if (ssid) void this.#tryWifi({ ssid, password: pwd ?? '' })
  }

  // Network

  /** The badge restarts to change between Wi-Fi and its mobile network. */
  #restartWith(network: BadgeMemory['network']) {
    // Stored before the restart, since `#goOnline` reads the network from the memory. A Bluetooth
    // link survives this restart, unlike switching the badge off.
    this.#remember({ network })
    this.#hangUp()
    this.#power.end()
    this.#start(true)
  }

  /** Joins a Wi-Fi. If that fails, returns to the network from before. */
  async #tryWifi(wifi: Wifi) {
    // Only a network that is in use counts as one to return to. Leaving mobile takes 1500 ms to
    // restart and 2000 to join; a refusal while on Wi-Fi takes 2000 for the new network and 2000
    // to join the old one again.
    const before = this.#isOnline ? this.#memory.network : undefined
    // Set here as well as in `#join`, since the restart from mobile comes in between and a read
    // would still find the result of an earlier attempt.
    this.#wifi = 'joining'
    this.#hangUp()
    if (before === '4G') {
      this.#show({ kind: 'starting' })
      await this.#power.pause(this.#time(STARTING))
    }
    const obstacle = await this.#join(wifi)
    if (!obstacle) {
      const others = this.#memory.wifis.filter(({ ssid }) => ssid !== wifi.ssid)
      this.#remember({ network: wifi, wifis: [wifi, ...others] })
      return this.#dial('joined')
    }
    // The memory still holds the old network, because it is replaced only after a successful join.
    // `refused` reaches the server with the next greeting.
    if (before) return this.#goOnline('refused')
    this.#show({ kind: 'refused', ssid: wifi.ssid, why: obstacle })
  }

  async #join({ ssid, password }: Wifi): Promise<'password' | 'missing' | undefined> {
    this.#show({ kind: 'joining', ssid })
    this.#wifi = 'joining'
    await this.#power.pause(this.#time(JOINING))
    const network = this.#life.surroundings.networks.find(known => known.ssid === ssid)
    // An unknown name is `missing`, a known one with another password is `password`: "Lamplighter"
    // joins with "moonlight" and with nothing else.
    const obstacle = network ? (network.password === password ? undefined : 'password') : 'missing'
    this.#wifi = obstacle ?? 'joined'
    return obstacle
  }

  async #goOnline(outcome?: NetworkReport['outcome']) {
    const { network } = this.#memory
    if (!network) return this.#rest()
    const obstacle = network === '4G' ? undefined : await this.#join(network)
    // Mobile has no obstacle, so the second condition merely narrows the type. A stored Wi-Fi that
    // refuses the badge ends the attempt here, without a retry.
    if (obstacle && network !== '4G') this.#show({ kind: 'refused', ssid: network.ssid, why: obstacle })
    else this.#dial(outcome)
  }

  // The chat socket

  #hangUp() {
    this.#isOnline = false
    this.#role = undefined
    this.words = ''
    this.#line.end()
  }

  #dial(outcome?: NetworkReport['outcome']) {
    this.#line.end()
    // The listeners below hold on to their own scope. When a newer `#dial` or `#hangUp` has ended
    // it, late events of the old socket are ignored and can't start a second connection.
    const line = new Scope()
    this.#line = line
    const { network } = this.#memory
    const wifi = this.#life.surroundings.networks.find(
      ({ ssid }) => network !== '4G' && ssid === network?.ssid,
    )
    // The join itself succeeded and is stored, but no socket is opened, so the badge rests as
    // `linked` or `offline`.
    if (wifi?.wantsSignIn) return this.#rest()
    const query = new URLSearchParams({
      'device-id': this.id,
      authorization: `Bearer ${sandboxKeys.socketBearer}`,
      source: 'ESP32',
      'chat-mode': 'esp_button',
      'biz-code': 'badge',
      'protocol-version': '1',
    })
    // Replacing the leading "http" covers both schemes: http becomes ws, and https becomes wss.
    const socket = new this.#life.WebSocket(
      `${this.#life.address.replace(/^http/, 'ws')}/ws/dgw-secure?${query}`,
    )
    this.#socket = socket
    line.own(() => socket.close())
    socket.addEventListener('open', () => {
      if (line.isEnded) return
      this.#isOnline = true
      this.#greet(outcome)
      // The outcome is reported once. If the socket closes before it has opened, the value is
      // still there and goes along to the next attempt.
      outcome = undefined
      this.#rest()
    })
    socket.addEventListener('message', ({ data }) => {
      if (!line.isEnded && typeof data === 'string') this.#hear(JSON.parse(data))
    })
    socket.addEventListener('close', () => {
      if (line.isEnded) return
      this.#isOnline = false
      this.#rest()
      // At least 100 ms, so that a pace of 0 doesn't redial an unreachable server without a break.
      // The role is kept meanwhile and shows again on reconnecting.
      line.after(Math.max(100, this.#time(RECONNECT)), () => this.#dial(outcome))
    })
  }

  #greet(outcome?: NetworkReport['outcome']) {
    this.#send({ type: 'iot', session_id: '', update: true, states: [{ name: 'Control', state: {} }] })
    this.#send({
      sysMajorVersion: 3,
      version: 2,
      language: this.#life.language ?? 'en-US',
      mac_address: this.id,
      uuid: '',
      chip_model_name: 'ESP32-P4',
      uptime: 12345000,
      network: 1,
      application: { name: 'badge', version: '1.3.1' },
    })
    const { network, wifis } = this.#memory
    const isMobile = network === '4G'
    this.#send({
      type: 'iot',
      network: {
        network: isMobile ? '4G' : 'WIFI',
        ssid: isMobile ? '' : (network?.ssid ?? ''),
        ssids: wifis.map(({ ssid }) => ssid),
        outcome,
      },
    })
    const audio_params = { format: 'opus', sample_rate: 16000, channels: 1, frame_duration: 60 }
    this.#send({ type: 'hello', version: 1, transport: 'websocket', audio_params, session_id: '' })
  }

  /** Asks the server for the active role. */
  #ask() {
    this.#send({
      type: 'ready_new',
      session_id: this.#session,
      scenePush: 1,
      sceneCheck: 1,
      sceneCheckId: `${Date.now()}-badge`,
      sceneReceipt: null,
      guest: false,
    })
  }

  #send = (frame: OutgoingFrame | BadgeFrame) => this.#socket?.send(JSON.stringify(frame))

  #hear(frame: IncomingFrame) {
    switch (frame.type) {
      case 'hello':
        this.#session = frame.session_id ?? ''
        if (this.#memory.isBound) this.#ask()
        break
      case 'ready_new': {
        // `Object` turns a missing `roleInfo` into an empty object, so the destructuring can't
        // throw. If no role matches, `#role` becomes undefined and the screen falls back to
        // `bound`.
        const { activateRoleId } = Object(frame.roleInfo)
        const role = frame.roleList?.find(({ roleId }) => roleId === activateRoleId)
        this.#role = role && { name: role.characterName ?? '', picture: role.avatarImageUrl ?? '' }
        this.#rest()
        break
      }
      case 'tts':
        // Sentences add up without a separator: "Hi. " and "Bye." become "Hi. Bye." until the next
        // `start` or the end of the wait after `stop`.
        if (frame.state === 'sentence_start') this.#say(this.words + (frame.text ?? ''))
        if (frame.state === 'start') this.#say('')
        if (frame.state === 'stop') this.#line.after(WORDS_STAY, () => this.#say(''))
        break
      case 'iot':
        this.#execute(frame.commands?.[0] as Command | undefined)
    }
  }

  #say(words: string) {
    this.words = words
    this.#changed()
  }

  #execute(command: Command | undefined) {
    switch (command?.method) {
      case 'BadgeBind':
        // Tied to the connection: if it is replaced within the 800 ms, the binding doesn't happen.
        // The code stays on the screen until the answer to `#ask` arrives.
        return void this.#line.after(this.#time(AGREEING), () => {
          this.#remember({ isBound: true })
          this.#send({ type: 'iot', bound: true })
          this.#ask()
        })
      case 'Unbind':
        this.#remember({ isBound: false })
        this.#role = undefined
        return this.#rest()
      case 'RoleBind':
        return this.#ask()
      case 'OpenWifi':
        // This hangs up the very connection that brought the command, so the result is reported in
        // the greeting of the next one.
        return void this.#tryWifi(command.parameters)
      case 'CloseWifi':
        return this.#restartWith('4G')
      case 'ForgetWifi': {
        const gone = command.parameters.ssid
        // Only the list changes: a badge that is using this network stays connected and still
        // joins it at the next start.
        return this.#remember({ wifis: this.#memory.wifis.filter(({ ssid }) => ssid !== gone) })
      }
    }
  }
}
