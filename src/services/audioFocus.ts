import { AudioManager } from '../native/media/audio'

/** Tracks videos, samples and recordings. While one plays, the role on the home screen is muted. */
class AudioFocus {
  readonly #sounds = new Set<symbol>()

  get isTaken() {
    return this.#sounds.size > 0
  }

  /** Call when a sound starts. Returns the function to call when it ends. */
  request(): () => void {
    if (!this.isTaken) AudioManager.stopAudio()
    const sound = Symbol('sound')
    this.#sounds.add(sound)
    return () => void this.#sounds.delete(sound)
  }
}

export const audioFocus = new AudioFocus()
