import type { Turn } from '../native/orientation'
import type { SwitchName } from '../phone/Hand'
import { HOME_BAR_FROM } from '../phone/insets'
import { watchCodes } from './codes'
import { ThingsBeside } from './things'

// Reloads the frame when its code changes.
if (__DEV__) require('expo')

// The frame around the simulated phone: selects the phone and its conditions. All settings are in the page's address:
// `?os=android&market=china&lang=zh-CN&turned&offline`. `keys=three` gives an Android phone navigation keys,
// `size=360x640` sets the screen size in points.

/** Width of the phone's body, both sides together, in points. */
const RIM = 22
/** Space for the controls at both sides, in pixels. */
const BESIDE = 176

const LANGUAGES = {
  'en-US': 'English',
  'es-ES': 'Español',
  'ja-JP': '日本語',
  'ko-KR': '한국어',
  'zh-CN': '简体中文',
  'zh-TW': '繁體中文',
}

/** URL schemes of the app's links. */
const SCHEMES = { china: 'dadidedada', global: 'zivivevodezov' }

/** Switches in the phone's settings; each name is also the id of its button. */
const SWITCHES: SwitchName[] = ['bluetooth', 'location']

const at = <Found extends HTMLElement>(id: string) => document.getElementById(id) as Found
const address = new URLSearchParams(location.search)
const [width = 390, height = 844] = address.get('size')?.split('x').map(Number) ?? []
/** Screen size in portrait, in points. */
const UPRIGHT = { width, height }
const holder = at('phone')
const body = at('body')

let screen: HTMLIFrameElement
let isTurned = address.has('turned')
let isOffline = address.has('offline')
let allowed: Turn = 'any'

const hand = () => screen.contentWindow?.phone

function remember(name: string, value?: string) {
  if (value === undefined) address.delete(name)
  else address.set(name, value)
  history.replaceState(null, '', `?${address}`.replace(/=(?=&|$)/g, ''))
}

/** Whether the screen is in landscape: the app's lock takes precedence over the phone's position. */
const isLandscape = () => allowed === 'landscape' || (isTurned && allowed === 'any')

function fit() {
  const width = (isLandscape() ? UPRIGHT.height : UPRIGHT.width) + RIM
  const height = (isLandscape() ? UPRIGHT.width : UPRIGHT.height) + RIM
  const scale = Math.min(1, (innerWidth - BESIDE) / width, (innerHeight - 32) / height)
  screen.width = String(width - RIM)
  screen.height = String(height - RIM)
  body.style.transform = `scale(${scale})`
  holder.style.width = `${width * scale}px`
  holder.style.height = `${height * scale}px`
}

const swing = (...steps: string[]) =>
  holder.animate({ transform: steps }, { duration: 320, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)' })

const fillIn = (text: string) => hand()?.fillIn(text) ?? false
const things = new ThingsBeside(fillIn)

/** Creates the phone. Runs again whenever another system, market or language is selected. */
function start() {
  const os = address.get('os') === 'android' ? 'android' : 'ios'
  const market = address.get('market') === 'china' ? 'china' : 'global'
  for (const button of document.querySelectorAll<HTMLElement>('[data-name]'))
    button.ariaPressed = String([os, market].includes(button.dataset.value!))
  body.className = os
  // The screen of an iPhone with a home button has square corners.
  body.classList.toggle('square', os === 'ios' && UPRIGHT.height < HOME_BAR_FROM)
  at('centre').hidden = os !== 'ios'
  at('size').hidden = os !== 'android'
  things.show(market === 'china')
  field.placeholder = `${SCHEMES[market]}://pushMultiPage?pageName=SquarePage`
  for (const control of document.querySelectorAll<HTMLElement>('.things')) control.hidden = market !== 'china'
  screen?.remove()
  screen = document.createElement('iframe')
  screen.title = 'Phone'
  screen.allow = 'microphone; camera; autoplay; clipboard-read; clipboard-write; fullscreen'
  screen.src = `/phone.html?${address}`
  screen.onload = () => {
    for (const name of SWITCHES)
      hand()?.watchSwitch(name, isOn => {
        at(name).ariaPressed = String(isOn)
      })
    hand()?.watchTurns(turn => {
      const wasLandscape = isLandscape()
      allowed = turn
      if (wasLandscape !== isLandscape()) fit()
    })
  }
  body.append(screen)
  fit()
}

for (const button of document.querySelectorAll<HTMLElement>('[data-name]'))
  button.onclick = () => {
    remember(button.dataset.name!, button.dataset.value)
    start()
  }

const language = at<HTMLSelectElement>('language')
for (const [code, name] of Object.entries(LANGUAGES)) language.add(new Option(name, code))
const spoken = address.get('lang') ?? navigator.language
language.value =
  Object.keys(LANGUAGES).find(code => code === spoken) ??
  Object.keys(LANGUAGES).find(code => code.startsWith(spoken.slice(0, 2))) ??
  'en-US'
language.onchange = () => {
  remember('lang', language.value)
  start()
}

at('back').onclick = () => hand()?.back()
at('home').onclick = () => hand()?.leave(true)
at('centre').onclick = () => hand()?.openControlCentre()
at('turn').onclick = () => {
  // The current screen locks the orientation: the phone only tilts a little.
  if (allowed !== 'any') return swing('none', 'rotate(-9deg)', 'none')
  isTurned = !isTurned
  remember('turned', isTurned ? '' : undefined)
  fit()
  swing(isTurned ? 'rotate(-90deg) scale(0.7)' : 'rotate(90deg) scale(0.7)', 'none')
}

const offline = at('offline')
offline.ariaPressed = String(isOffline)
offline.onclick = () => {
  isOffline = !isOffline
  offline.ariaPressed = String(isOffline)
  remember('offline', isOffline ? '' : undefined)
  hand()?.goOffline(isOffline)
}

for (const name of SWITCHES)
  at(name).onclick = () => hand()?.turnSwitch(name, at(name).ariaPressed !== 'true')
/** Events that the phone can't trigger itself, unlike its switches. */
const HAPPENINGS = { headphones: 'plugHeadphones', call: 'call' } as const
for (const [id, happen] of Object.entries(HAPPENINGS)) {
  const button = at(id)
  button.onclick = () => {
    const isOn = button.ariaPressed !== 'true'
    button.ariaPressed = String(isOn)
    hand()?.[happen](isOn)
  }
}
at('memory').onclick = () => hand()?.runShortOfMemory()
at('size').onclick = () => hand()?.changeTextSize()
at('badge').onclick = things.addBadge
at('computer').onclick = things.toggleComputer

const form = document.querySelector('form')!
const field = form.querySelector('input')!
const showField = (isOpen: boolean) => {
  form.classList.toggle('open', isOpen)
  at('link').ariaExpanded = String(isOpen)
  if (isOpen) field.focus()
}
at('link').onclick = () => showField(!form.classList.contains('open'))
form.style.top = `${at('link').offsetTop}px`
form.onkeydown = event => {
  if (event.key === 'Escape') showField(false)
}
form.noValidate = true
form.onsubmit = event => {
  event.preventDefault()
  if (field.value) hand()?.openLink(field.value)
  field.value = ''
  showField(false)
}

at('new').onclick = async () => {
  if (!confirm('Take a new phone? This one forgets everything.')) return
  screen.remove()
  localStorage.clear()
  await Promise.all((await indexedDB.databases()).map(({ name }) => indexedDB.deleteDatabase(name!)))
  start()
}

watchCodes(fillIn)

// Delayed, because the check takes one or two frames and would hold up the phone's first screen.
setTimeout(() => {
  at('plain').hidden = document.createElement('canvas').getContext('webgl') !== null
}, 1000)
window.addEventListener('resize', fit)
// Keeps the focus, and so the phone's keyboard, when a control of the frame is clicked, unless that is a text field
// itself.
window.addEventListener('mousedown', event => {
  if (!(event.target as Element).closest('select, input, #link')) event.preventDefault()
})
// The escape key is the phone's back key, even if the focus is in the frame.
window.addEventListener('keydown', ({ key, target }) => {
  if (key === 'Escape' && target !== field) hand()?.back()
})
start()
