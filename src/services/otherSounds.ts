import { AudioManager } from '../native/media/audio'

/** Films, samples and recordings. While there is one, the role on the home screen goes on without a voice. */
class OtherSounds {
  readonly #sounds = new Set<symbol>()

  get isAny() {
    return this.#sounds.size > 0
  }

  /** Returns what ends it. */
  begin(): () => void {
    if (!this.isAny) AudioManager.stopAudio()
    const sound = Symbol('sound')
    this.#sounds.add(sound)
    return () => void this.#sounds.delete(sound)
  }
}

export const otherSounds = new OtherSounds()
