import { Scope } from '../../src/core/Scope'
import type { HapticPattern, HapticPatterns, Haptics, InteractionHaptics } from '../../src/native/haptics'
import { shake } from '../phone/motor'

export const HapticModule: Haptics = {
  impactLight: () => shake(0.4),
}

const playing = new Scope()
let patterns: HapticPatterns | undefined

function play(pattern: HapticPattern, skipped = 0) {
  for (const pulse of patterns?.[pattern].slice(skipped) ?? []) {
    const isIOS = 'type' in pulse
    playing.after(isIOS ? pulse.startMs : pulse.logicalStartMs, () =>
      shake(isIOS ? pulse.intensity : 2 * pulse.scale),
    )
  }
}

export const interactionHaptics: InteractionHaptics = {
  prepare(next) {
    patterns = next
  },
  gesture(kind, isHotspot, time, longestAge) {
    if (performance.now() - time <= longestAge) play(`${kind}_${isHotspot ? 'hotspot' : 'ordinary'}`)
  },
  achievement: withoutStart => play('achievement', Number(withoutStart)),
  stop: () => playing.clear(),
  diagnostics: async () => null,
}
