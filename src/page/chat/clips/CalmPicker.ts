import { RECENT_PLAYED_ANIM_LIMIT } from '../ChatConstants'
import type { PlayableAnimation } from './storyboardClips'

const isSpecial = ({ tags }: PlayableAnimation) =>
  tags?.specialCalmFlag === true || String(tags?.specialCalmFlag) === '1'

/** Chance of a special clip after this many ordinary ones: it rises, and is certain after ten. */
const specialChance = (misses: number) => (misses >= 10 ? 1 : 0.15 + 0.1 * Math.max(0, misses - 5))

/** Picks calm clips at random, but none that was played just before. */
export class CalmPicker {
  readonly #random: () => number
  /** MD5s of the last picks, oldest first. */
  #recent: string[] = []
  #specialMisses = 0

  constructor(random = Math.random) {
    this.#random = random
  }

  pick(clips: PlayableAnimation[]): PlayableAnimation | undefined {
    const avoided = this.#recent.slice(clips.length >= 4 ? -2 : -1)
    const fresh = clips.length > 1 ? clips.filter(({ animMD5 }) => !avoided.includes(animMD5)) : clips
    const candidates = fresh.length ? fresh : clips
    const special = candidates.filter(isSpecial)
    const ordinary = candidates.filter(clip => !isSpecial(clip))
    const takesSpecial =
      !ordinary.length || (special.length > 0 && this.#random() < specialChance(this.#specialMisses))
    const choice = takesSpecial ? special : ordinary
    const picked = choice[Math.floor(this.#random() * choice.length)]
    if (!picked) return
    this.#recent = [...this.#recent.filter(md5 => md5 !== picked.animMD5), picked.animMD5].slice(
      -RECENT_PLAYED_ANIM_LIMIT,
    )
    if (clips.some(isSpecial)) this.#specialMisses = takesSpecial ? 0 : this.#specialMisses + 1
    return picked
  }

  /** Called for another role: its chance of a special clip starts at the lowest. */
  forgetMisses() {
    this.#specialMisses = 0
  }
}
