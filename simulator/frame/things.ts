/*
 * Puts clickable badges and a computer beside the simulated phone and ties them to the shared
 * surroundings object. Two events from there drive the panel: an order adds a badge after a delay,
 * and the camera's opening or closing decides whether codes can be held. A click on a thing passes
 * its code to surroundings.hold. What has to outlast a reload sits in one object that is written
 * to localStorage as a whole. The constructor only loads that object; remembered things appear
 * once show(true) runs.
 */
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import { Badge, type BadgeMemory, type Face } from '../badge/Badge'
import { Computer } from '../badge/Computer'
import { badgeCode, badgeDrawing, computerCode, computerDrawing, ROUND } from '../badge/drawing'
import { surroundings } from '../badge/Surroundings'
import { element } from '../phone/element'

// Badges and a computer beside the phone. While the phone's camera is open, a click on one holds its code in front of
// it.

const STYLE = `
  /* In landscape the phone needs the space, and covers the things beside it. */
  #phone, nav { z-index: 1 }
  #hand { border-radius: 14px; background: #0d0917cc }
  #things { position: fixed; z-index: 0; right: 12px; top: 0; bottom: 12px; width: 200px; display: flex; flex-direction: column; gap: 10px;
    align-items: center; pointer-events: none }
  #things > * { position: relative; pointer-events: auto; animation: thing-in .4s cubic-bezier(.2, .8, .2, 1) }
  #things .body { display: block; width: auto; height: auto; border-radius: 24px; transition: transform .3s, opacity .3s, filter .3s }
  #things .body:hover { background: none }
  #things .body > svg { display: block; width: 190px; height: auto; overflow: visible; fill: none }
  /* The ribbon would cover the badge above. */
  #things > * + * .body > svg { overflow: hidden }
  #things .far .body { transform: translateY(-40px) scale(.5); opacity: .5; filter: blur(2px) }
  #things .held .body { transform: translateX(-24px) scale(1.04) }
  /* Animates only the opacity: a changing shadow would be painted anew for each frame. */
  #things.wanted .has-code .body::before { content: ''; position: absolute; z-index: -1; inset: -16px;
    background: radial-gradient(closest-side, #9881ff 60%, transparent); animation: wanted 1.4s ease-in-out infinite alternate }
  #things .keys { position: absolute; right: -6px; top: 112px; display: grid; gap: 4px }
  #things .keys button { width: 36px; height: 36px; background: #18182ccc }
  #things .keys svg { width: 18px; height: 18px }
  #things .keys [data-tip]::after { right: 42px }
  #things .words { width: max-content; max-width: 172px; margin: 4px auto 0; padding: 10px 14px; border-radius: 4px 16px 16px 16px;
    color: #191c32; background: #fff; box-shadow: 0 8px 30px #0006; font: 13px/1.4 system-ui, sans-serif }
  #things .words:empty { display: none }
  #things .note { display: grid; justify-items: start; width: 176px; height: auto; padding: 12px 14px; border-radius: 4px; text-align: left; color: #3d3413; background: #ffe9a8;
    transform: rotate(-2deg); font: 13px/1.5 system-ui, sans-serif }
  #things .note:hover { background: #fff0c2 }
  @keyframes thing-in { from { opacity: 0; transform: translateY(-60px) } }
  @keyframes wanted { from { opacity: 0 } }`

/** Time until an ordered badge is delivered. */
const DELIVERY = 6 * SECOND

const KEY = 'things beside the phone'
interface Things {
  badges: BadgeMemory[]
  /**
   * Present while a computer stands there. It is handed to the Computer again after a reload, and
   * show takes it as the sign to bring the computer back.
   */
  program?: string
}

/** Factor for all times of the badges: 1 is realistic. */
const pace = () => Number(new URLSearchParams(location.search).get('badges') ?? 1)

/**
 * The shape is looked up by its id, so the page must contain a symbol of that name. The fill is
 * set here because the stylesheet gives the outer svg "fill: none", which this nested one would
 * otherwise inherit.
 */
const icon = (name: string, x: number, y: number, size: number, colour: string) =>
  `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 256 256" style="fill:${colour}"><use href="#${name}"/></svg>`
/**
 * Turns the four signs into numeric references, so "&" becomes "&#38;". One pass over the text
 * keeps the new ampersands from being replaced again. Single quotes stay as they are, so
 * attributes that take such a value need double quotes.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
/**
 * x is the middle of the badge's 300 wide view box. The text is escaped here, so callers pass it
 * plain.
 */
const line = (text: string, y: number, colour = '#fff') =>
  `<text x="150" y="${y}" text-anchor="middle" font-size="20" font-family="system-ui" fill="${colour}">${escaped(text)}</text>`
/**
 * Centres the icon, as 116 + 68 / 2 = 150, and puts the words below it, 26 apart: two of them land
 * at y 250 and 276.
 */
const sign = (name: string, words: string[], colour = '#C9BFFF') =>
  icon(name, 116, 152, 68, colour) + words.map((text, index) => line(text, 250 + 26 * index)).join('')

/** Returns the drawing of a badge's round screen. */
function screenOf(face: Face, name: string): string {
  switch (face.kind) {
    case 'off':
      return ''
    case 'starting':
      return icon('star', 105, 181, 90, '#FFDA84')
    case 'waiting':
      return sign('bluetooth-sign', [name, 'needs a Wi-Fi'])
    case 'linked':
      return sign('bluetooth-sign', [name, 'is connected'], '#9881FF')
    case 'offline':
      return sign('wifi-slash', ['No network'], '#FF9B85')
    case 'joining':
      return sign('wifi', [face.ssid, '…'])
    case 'refused':
      // Any reason other than 'password' reads "Not found".
      return sign(
        'wifi-slash',
        [face.ssid, face.why === 'password' ? 'Wrong password' : 'Not found'],
        '#FF9B85',
      )
    case 'code':
      return badgeCode(face.text)
    case 'bound':
      return icon('star', 120, 160, 60, '#FFDA84') + line('Who will I be?', 260)
    // "slice" makes the picture cover the whole square and crops the rest: one twice as wide as
    // high loses a quarter of its width on either side.
    case 'role':
      return `<image href="${escaped(face.picture)}" x="${ROUND.x}" y="${ROUND.y}" width="${ROUND.size}" height="${ROUND.size}" preserveAspectRatio="xMidYMid slice"/>`
  }
}

/**
 * Hidden from screen readers, since the button around the drawing carries the label.
 */
const svg = (box: string, content: string) => `<svg viewBox="${box}" aria-hidden="true">${content}</svg>`

const key = (name: string, tip: string, press: () => void) => {
  const button = element('button', { 'data-tip': tip, 'aria-label': tip })
  button.innerHTML = `<svg viewBox="0 0 256 256"><use href="#${name}"/></svg>`
  button.onclick = press
  return button
}

/**
 * The saved state is in #things; the passing state is in CSS classes. "wanted" on the panel means
 * that the camera is open, "held" on a thing that its code is before it, and #hold reads both
 * back.
 */
export class ThingsBeside {
  readonly #place = element('div', { id: 'things' })
  readonly #post = new Scope()
  readonly #things: Things
  readonly #fillIn: (text: string) => boolean
  #computer?: { thing: Computer; view: HTMLElement }

  constructor(fillIn: (text: string) => boolean) {
    this.#fillIn = fillIn
    window.surroundings = surroundings
    document.head.append(element('style', {}, STYLE))
    document.body.append(this.#place)
    // On a first visit there is no entry, and the default makes sure that badges is an array.
    this.#things = JSON.parse(localStorage.getItem(KEY) ?? '{"badges":[]}')
    // The factor is read when the order arrives: with "?badges=0.5" in the address, the 6 seconds
    // become 3.
    surroundings.events.on('ordered', () => this.#post.after(DELIVERY * pace(), this.addBadge))
    surroundings.events.on('camera', isOpen => {
      this.#place.classList.toggle('wanted', isOpen)
      if (!isOpen) this.#putAway()
    })
  }

  /** Shows or hides everything: only some markets support badges. */
  show(isThere: boolean) {
    this.#place.hidden = !isThere
    // A panel that already contains something is only unhidden, so its things aren't laid again.
    if (!isThere || this.#place.childElementCount) return
    // The badges are laid side by side, each waiting for its own answer from the server, so their
    // order on the page can differ from the saved one.
    for (const memory of this.#things.badges) void this.#lay(memory)
    // Without a computer in the panel the toggle can only switch it on, and it keeps the saved
    // program.
    if (this.#things.program) this.toggleComputer()
  }

  /** Adds a new badge. */
  addBadge = () => this.#lay()

  toggleComputer = () => {
    // Forgets the program as well, so the next computer starts with a new one.
    if (this.#computer) {
      this.#computer.thing.end()
      this.#computer.view.remove()
      this.#computer = undefined
      this.#things.program = undefined
      return this.#save()
    }
    // Keeps up to eight base 36 digits after "0.": a random 0.5 is "0.i" and gives "pc:i". A
    // program that was loaded from storage is left alone.
    this.#things.program ??= `pc:${Math.random().toString(36).slice(2, 10)}`
    this.#save()
    const thing = new Computer(this.#things.program)
    const body = element('button', { class: 'body', 'data-testid': 'computer' })
    const view = element('div', {}, body)
    const draw = () => {
      // The shift fits the badge's coordinates to this drawing: text at x 150, y 248 moves to 180,
      // 128.
      const screen = thing.user
        ? `<g transform="translate(30 -120)">${icon('star', 120, 160, 60, '#9881FF')}${line('Signed in', 248, '#191C32')}${line(thing.user, 276, '#5F6378')}</g>`
        : computerCode(thing.code)
      body.innerHTML = svg('0 0 360 236', computerDrawing(screen))
      body.ariaLabel = thing.user
        ? `A computer, ${thing.user} is signed in`
        : 'Hold the computer’s code before the camera'
      view.classList.toggle('has-code', !thing.user)
    }
    // The code is read at the click, so one that has changed since the last drawing is held in its
    // current form.
    body.onclick = event => this.#hold(thing.code, view, event)
    thing.events.on('changed', draw)
    draw()
    this.#computer = { thing, view }
    this.#place.append(view)
  }

  #save = () => localStorage.setItem(KEY, JSON.stringify(this.#things))

  /** Holds a code before the camera, or puts it away. With the shift key the others stay there, too. */
  #hold(code: string, view: HTMLElement, { shiftKey }: MouseEvent) {
    // Must be read before #putAway removes the class. Otherwise a second click would hold the code
    // again and not put it away.
    const isHeld = view.classList.contains('held')
    // Also taken before anything is cleared. Its own code is left out so that it isn't listed
    // twice: with A held, a shift click on B holds A and B, and another one leaves A.
    const others = shiftKey ? surroundings.heldCodes.filter(other => other !== code) : []
    if (!shiftKey) this.#putAway()
    // With the camera closed nothing becomes held, whatever was clicked.
    const isWanted = this.#place.classList.contains('wanted') && !isHeld
    view.classList.toggle('held', isWanted)
    surroundings.hold(...others, ...(isWanted ? [code] : []))
  }

  #putAway() {
    for (const held of this.#place.querySelectorAll('.held')) held.classList.remove('held')
    surroundings.hold()
  }

  async #lay(known?: BadgeMemory) {
    // For a new badge macId is undefined, which JSON.stringify drops, so the body is "{}". If the
    // request fails, the method rejects before anything has been added or saved.
    const made = await fetch('/sandbox/badge', {
      method: 'POST',
      body: JSON.stringify({ macId: known?.macId }),
    })
    const { macId } = await made.json()
    // This very object is also the entry in #things.badges. The remember callback changes it in
    // place and the trash key finds it by identity, so a copy would break both saving and removal.
    const memory: BadgeMemory = known ?? { macId, isOn: false, isBound: false, wifis: [] }
    if (!known) this.#things.badges.push(memory)
    const address = new URLSearchParams(location.search)
    const badge = new Badge(memory, {
      surroundings,
      address: location.origin,
      WebSocket,
      language: address.get('lang') ?? 'zh-CN',
      pace: pace(),
      remember: changed => {
        Object.assign(memory, changed)
        this.#save()
      },
    })
    this.#save()

    const body = element('button', { class: 'body', 'data-testid': 'badge' })
    const words = element('div', { class: 'words', role: 'status', 'data-testid': 'badge-words' })
    const view = element('div', {}, body, words)
    const keys = element(
      'div',
      { class: 'keys' },
      key('power', `Switch ${badge.name} on or off`, () => badge.press()),
      key('walk', `Carry ${badge.name} away or back`, () => badge.carry(!badge.isFar)),
      key('trash', `Put ${badge.name} away for good`, () => {
        badge.end()
        view.remove()
        this.#things.badges = this.#things.badges.filter(one => one !== memory)
        this.#save()
      }),
    )
    view.append(keys)
    const note = this.#note()
    // The markup drawn last. An unchanged picture leaves the button's content alone, while words,
    // distance and classes have already been updated above that check.
    let drawn = ''
    const draw = () => {
      const { face } = badge
      view.classList.toggle('far', badge.isFar)
      view.classList.toggle('has-code', face.kind === 'code')
      view.dataset.face = face.kind
      words.textContent = badge.words
      const picture = svg('0 0 300 360', badgeDrawing(screenOf(face, badge.name)))
      if (picture === drawn) return
      drawn = body.innerHTML = picture
      body.ariaLabel = face.kind === 'code' ? `Hold ${badge.name} before the camera` : badge.name
      // The note with the password stands by the badge only in these states. There is one element
      // per badge, which is moved in and out of the page.
      if (['waiting', 'linked', 'refused'].includes(face.kind)) view.after(note)
      else note.remove()
    }
    // Holds the code while one is shown, or switches on a badge that is off. In the other states a
    // click does nothing.
    body.onclick = event => {
      if (badge.face.kind === 'code') this.#hold(badge.face.text, view, event)
      else if (!badge.isOn) badge.press()
    }
    badge.events.on('changed', draw)
    // Has to come before the first draw: view.after has no effect while view has no parent, and
    // the note would be missing.
    this.#place.append(view)
    draw()
  }

  /** Creates a note with the Wi-Fi password; a click fills it in on the phone. */
  #note() {
    // Uses the first network only, and there must be one, or reading its name throws.
    const [network] = surroundings.networks
    const note = element(
      'button',
      { class: 'note', 'data-testid': 'wifi-note' },
      `Wi-Fi ${network!.ssid}`,
      element('b', {}, network!.password),
      'Click to fill in',
    )
    note.onclick = () => void this.#fillIn(network!.password)
    return note
  }
}
