import { reaction } from 'mobx'
import { AccessibilityInfo } from 'react-native'
import { onTestFinished, vi } from 'vitest'
import { EventTracker } from '../../src/analytics/EventTracker'
import { Scope } from '../../src/core/Scope'
import { nativeToast } from '../../src/native/toast'
import { Router } from '../../src/navigation/Router'
import { ChatVM } from '../../src/page/chat/ChatVM'
import { HomeScreen } from '../../src/page/chat/screen/HomeScreen'
import { LivingClipView } from '../../src/page/chat/testing/LivingClipView'
import type { SeenView } from '../../src/page/touch/measureInWindow'
import type { PicturePoint } from '../../src/page/touch/OutfitPack'
import { UserCenter } from '../../src/services/account/UserCenter'
import { ServiceManager } from '../../src/services/requests/ServiceManager'
import { Sandbox } from '../Sandbox'
import { world } from '../world/world'
import { gestureFor } from './hand'

/** Position of the role's picture on the screen, in points. */
const PICTURE = { x: -227, y: 0, width: 844, height: 844 }
const viewAt = ({ x, y, width, height }: typeof PICTURE) =>
  ({
    measureInWindow: (tell: (...place: number[]) => void) => tell(x, y, width, height),
  }) as SeenView

/** Advances the fake timers until the condition is met; throws after `longest` milliseconds. */
export async function until(isSo: () => boolean, longest = 30_000) {
  for (let time = 0; time < longest && !isSo(); time += 50) await vi.advanceTimersByTimeAsync(50)
  if (!isSo()) throw new Error(`It never came: ${isSo}`)
}

/** The home screen in touch mode with the fox, connected to a sandbox. Only pictures and sound are faked. */
export async function touchedHome() {
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'],
  })
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => new Scope().after(16, draw))
  vi.stubGlobal('cancelAnimationFrame', (cancel: unknown) => typeof cancel === 'function' && cancel())
  vi.spyOn(AccessibilityInfo, 'addEventListener').mockReturnValue({ remove() {} } as never)
  vi.spyOn(Router, 'mergeOptions').mockReturnValue(undefined)
  const toasts: string[] = []
  vi.spyOn(nativeToast, 'show').mockImplementation(({ message }) => void toasts.push(message))
  /** Stages of touch mode that were reported to analytics. */
  const stages: string[] = []
  vi.spyOn(EventTracker, 'customEventWithNode').mockImplementation((name, event = {}) => {
    if (name === 'outfit_interaction') stages.push(String(event.interaction_stage))
  })

  const sandbox = new Sandbox({ world, pace: 1 })
  const person = sandbox.welcome({ isGuest: false })
  vi.stubGlobal('fetch', sandbox.fetch)
  vi.stubGlobal('WebSocket', sandbox.WebSocket)
  await ServiceManager.init()
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  const home = new HomeScreen(new ChatVM(() => home.isVisible), 'home')
  const { chat, covers, interaction } = home
  const life = new Scope()
  life.own(home.start())
  const clips = new LivingClipView(home)
  life.own(clips.end)
  // Covers disappear at once instead of fading out.
  life.own(reaction(() => covers.coldStart, covers.coldStartGone))
  life.own(reaction(() => covers.roleSwitch, covers.roleSwitchGone))
  interaction.setPicture(viewAt(PICTURE))
  interaction.setBox(viewAt(PICTURE))
  interaction.setProbe(viewAt({ x: 0, y: 0, width: 1, height: 1 }))
  onTestFinished(() => {
    life.end()
    UserCenter.logout()
  })
  home.appeared()
  await until(() => interaction.outfit?.reactions.isReady === true)

  const touch = (kind: 'down' | 'move' | 'up', [x, y]: PicturePoint) => {
    const pageX = PICTURE.x + x * PICTURE.width
    const pageY = PICTURE.y + y * PICTURE.height
    interaction[kind]({ pageX, pageY, fingers: kind === 'up' ? 0 : 1, timestamp: Date.now() })
    if (kind === 'up') interaction.allPointersUp()
  }
  return {
    ...{ sandbox, person, home, chat, interaction, clips, toasts, stages },
    /** Enters touch mode and closes the tutorial. */
    async enter() {
      interaction.enter()
      await until(() => interaction.tutorial.state !== 'checking')
      interaction.tutorial.close()
    },
    /**
     * Performs the gesture of an outfit's part, or of a part that is unlocked for everyone if the outfit lacks it.
     * Returns the message that the gesture sends to the role.
     */
    async perform(part: string) {
      const { outfit } = interaction
      const { slots } = outfit?.host.pack ?? { slots: [] }
      const slot = slots.find(({ id }) => id === part) ?? slots.find(slot => outfit?.isUnlocked(slot))
      if (!slot) return
      for (const { kind, point, lasts } of gestureFor(slot)) {
        touch(kind, point)
        await vi.advanceTimersByTimeAsync(lasts)
      }
      return slot.userUtterance
    },
    /** True once the role has answered and reacts to touches again. */
    isCalm: () =>
      !clips.isReacting &&
      !chat.ongoingReply.roleSpeaking &&
      interaction.outfit?.isCalmInputAvailable === true,
  }
}
