import { AudioManager } from '../native/media/audio'

/** Tracks videos, samples and recordings. While one plays, the role on the home screen is muted. */
class OtherSounds {
  readonly #sounds = new Set<symbol>()

  get isAny() {
    return this.#sounds.size > 0
  }

  /** Call when a sound starts. Returns the function to call when it ends. */
  begin(): () => void {
    if (!this.isAny) AudioManager.stopAudio()
    const sound = Symbol('sound')
    this.#sounds.add(sound)
    return () => void this.#sounds.delete(sound)
  }
}

export const otherSounds = new OtherSounds()
