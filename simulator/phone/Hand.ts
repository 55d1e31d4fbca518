import { autorun } from 'mobx'
import type { ScreenName } from '../../src/navigation/Screens'
import { allowedTurn, type Turn } from '../native/orientation'
import { comeByLink, runShortOfMemory, setAway } from '../react-native/AppState'
import { pressBack } from '../react-native/BackHandler'
import { openLink } from '../react-native/Linking'
import { setOffline } from './airplane'
import { openControlCentre } from './controlCentre'
import { dismissKeyboard, fillIn } from './keyboard'
import { sound } from './sound'
import { bluetooth, location } from './switches'

const switches = { bluetooth, location }
export type SwitchName = keyof typeof switches

/** Actions of the person who holds the phone. The frame and the browser tests call them as `window.phone`. */
export interface Hand {
  /** Presses the back key, which closes an open keyboard first. Returns false on the first screen. */
  back(): boolean
  /** Switches to the home screen, or back to the app. */
  leave(isAway: boolean): void
  goOffline(isOffline: boolean): void
  turnSwitch(name: SwitchName, isOn: boolean): void
  /** Calls the listener at once and at each change, including those that the app has caused. */
  watchSwitch(name: SwitchName, listener: (isOn: boolean) => void): () => void
  plugHeadphones(areIn: boolean): void
  /** Starts or ends a phone call. The app stays in the foreground. */
  call(isRunning: boolean): void
  /** Opens the iPhone's control centre; a tap closes it. */
  openControlCentre(): void
  /** Simulates low memory: web views lose their pages, and on Android an app in the background is killed. */
  runShortOfMemory(): void
  /** Chooses another text size in Android's settings: all screens close and reopen. */
  changeTextSize(): Promise<void>
  /** Replaces the text of the focused field, or of the last one in sight. Returns false without a field. */
  fillIn(text: string): boolean
  /** Opens one of the app's links from another app, which brings this one to the foreground. */
  openLink(link: string): void
  /** Opens a screen directly; not all of them have a link. */
  openScreen(name: ScreenName, props?: object): Promise<void>
  /** Calls the listener at once and at each change of the orientations that the app allows. */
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
  async changeTextSize() {
    const { rebuildActivity } = await import('./activity')
    rebuildActivity()
  },
  fillIn,
  openLink: link => comeByLink(link, openLink),
  async openScreen(name, props) {
    // Imported late: this module loads before the app.
    const { Router } = await import('../../src/navigation/Router')
    Router.gotoPage(name, props as never)
  },
  watchTurns: listener => autorun(() => listener(allowedTurn.get())),
}
