import { NativeModules } from 'react-native'
import { createLog } from '../../core/log'

const log = createLog('AudioManager')

/**
 * Plays the role's voice: Opus packets, in the order in which they arrive. During a call the host drops them. The host
 * decides whether the voice sounds in silent mode, as films do, and whether other apps' music stops.
 */
export interface OpusPlayer {
  /** Plays one mono packet, decoded at 16000 or 48000 Hz. */
  enqueueOpusAudio(packet: Uint8Array, sampleRate: number): void
  /** Stops the sound at once, and drops all waiting packets. */
  stopAudio(): void
  /** Sets up the player again after another app has used the phone's sound. */
  resetPlaybackEngine(): void
  isAudioPlaying(): Promise<boolean>
}

export interface AudioHost {
  enqueueOpusPacket(packet: { bytes: number[]; sampleRate: number }): void
  /** For older hosts, which play everything at 16000 Hz. */
  enqueueOpusData(bytes: number[]): void
  audioPlayerStop(): void
  resetPlaybackEngine(): void
  isAudioPlaying(): Promise<boolean>
}

const host: Partial<AudioHost> = NativeModules.KuvoAudioModule ?? {}

export const AudioManager: OpusPlayer = {
  enqueueOpusAudio(packet, sampleRate) {
    const bytes = Array.from(packet)
    try {
      if (host.enqueueOpusPacket) host.enqueueOpusPacket({ bytes, sampleRate })
      else host.enqueueOpusData?.(bytes)
    } catch (error) {
      log.error('a packet was not taken', { error })
    }
  },
  stopAudio: () => host.audioPlayerStop?.(),
  resetPlaybackEngine: () => host.resetPlaybackEngine?.(),
  async isAudioPlaying() {
    try {
      return (await host.isAudioPlaying?.()) ?? false
    } catch (error) {
      // Counts as silent, because otherwise no text could ever be sent.
      log.error('the player does not answer', { error })
      return false
    }
  },
}
