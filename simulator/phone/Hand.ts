import { autorun } from 'mobx'
import type { ScreenName } from '../../src/navigation/Screens'
import { allowedTurn, type Turn } from '../native/orientation'
import { comeByLink, runShortOfMemory, setAway } from '../react-native/AppState'
import { pressBack } from '../react-native/BackHandler'
import { openLink } from '../react-native/Linking'
import { setOffline } from './airplane'
import { openControlCentre } from './controlCentre'
import { dismissKeyboard, focusedField } from './keyboard'
import { sound } from './sound'
import { bluetooth, location } from './switches'

const switches = { bluetooth, location }
export type SwitchName = keyof typeof switches

/** What a hand does with a phone. The frame and the stories reach it as `window.phone`. */
export interface Hand {
  /** The back key; an open keyboard takes it first. False when there is nothing left to go back from. */
  back(): boolean
  /** Leaves the app for the home screen, or comes back to it. */
  leave(isAway: boolean): void
  goOffline(isOffline: boolean): void
  turnSwitch(name: SwitchName, isOn: boolean): void
  /** Hears at once, and at every change, whether it is on: the app may have it switched on, too. */
  watchSwitch(name: SwitchName, listener: (isOn: boolean) => void): () => void
  plugHeadphones(areIn: boolean): void
  /** Somebody calls, or hangs up. The app stays in front. */
  call(isRunning: boolean): void
  /** An iPhone's panel over the app; a tap beside it closes it. */
  openControlCentre(): void
  /** Other apps need it: web pages lose their processes first, and an Android ends the app if it was left. */
  runShortOfMemory(): void
  /** Types where the cursor is. False when there is none. */
  type(text: string): boolean
  /** Another app opens a link of this one, which comes to the front. */
  openLink(link: string): void
  /** Opens a screen as the app itself does: no link leads to some of them. */
  openScreen(name: ScreenName, props?: object): Promise<void>
  /** Hears at once, and at every change, which way up the app lets itself be held. */
  watchTurns(listener: (allowed: Turn) => void): () => void
}

declare global {
  interface Window {
    phone?: Hand
  }
}

export const hand: Hand = {
  back: () => dismissKeyboard() || pressBack(),
  leave: setAway,
  goOffline: setOffline,
  turnSwitch: (name, isOn) => switches[name].turn(isOn),
  watchSwitch: (name, listener) => autorun(() => listener(switches[name].isOn)),
  plugHeadphones: areIn => sound.emit('headphones', areIn),
  call: isRunning => sound.emit('call', isRunning),
  openControlCentre,
  runShortOfMemory,
  type: text => focusedField() !== undefined && document.execCommand('insertText', false, text),
  openLink: link => comeByLink(link, openLink),
  async openScreen(name, props) {
    // The phone stands before the app does.
    const { Router } = await import('../../src/navigation/Router')
    Router.gotoPage(name, props as never)
  },
  watchTurns: listener => autorun(() => listener(allowedTurn.get())),
}
