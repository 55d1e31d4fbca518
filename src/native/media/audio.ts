import { NativeModules } from 'react-native'
import { createLog } from '../../core/log'

const log = createLog('AudioManager')

/** Sounds the role's voice: Opus packets, in order, as they come. During a call the host drops them. */
export interface OpusPlayer {
  /** One packet, mono, to be decoded at 16000 or 48000 Hz. */
  enqueueOpusAudio(packet: Uint8Array, sampleRate: number): void
  /** Silence at once; what waits is dropped. */
  stopAudio(): void
  /** The player is set up again, because somebody else had the phone's sound. */
  resetPlaybackEngine(): void
  isAudioPlaying(): Promise<boolean>
}

interface AudioHost {
  enqueueOpusPacket(packet: { bytes: number[]; sampleRate: number }): void
  /** Of older hosts, which play everything at 16000 Hz. */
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
      // A host that can't tell counts as silent: else no text could ever be sent.
      log.error('the player does not answer', { error })
      return false
    }
  },
}
