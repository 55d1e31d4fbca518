/*
 * Drives the real `LivingClipView` with stubs for what surrounds it: commands go in by name
 * through `run`, and the view's callbacks come out through `tell` as events whose names start with
 * "top".
 */
import type { SideMaskVideoHandle } from '../../src/native/media/SideMaskVideoView'
import { LivingClipView } from '../../src/page/chat/testing/LivingClipView'

/** The host's view for a role's clips, without pictures. `tell` fires the view's events. */
export function clipPlayer(tell: (event: string, payload: object) => void) {
  const telling =
    (event: string) =>
    (payload = {}) =>
      tell(event, payload)
  const clips = {
    setAlphaVideoRef() {},
    onAnimationStarted: telling('topPlay'),
    onAnimationSwitched: telling('topSwitched'),
    onAnimationPresented: telling('topPresented'),
    onAnimationPaused: telling('topPause'),
    onAnimationStopped: telling('topStop'),
  }
  const reactions = { onPresented() {}, onReaction: telling('topOutfitReaction') }
  const view = new LivingClipView({ chat: { clips }, interaction: { outfit: { reactions } } } as never)
  return {
    end: view.end,
    run(command: string, words: unknown[]) {
      // The one command whose name differs from the view's method; the others are looked up
      // unchanged, so an unknown name throws.
      const name = command === 'prepareOutfitReaction' ? 'queueOutfitReaction' : command
      ;(view[name as keyof SideMaskVideoHandle] as (...words: unknown[]) => void)(...words)
    },
  }
}
