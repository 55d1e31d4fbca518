import type { SegmentPlayStrategy, VideoSegment } from '../../../components/segments/VideoSegment'
import type { Animation, AnimationGroup, Storyboard } from '../frames'

/** A cut-scene whose file is on the phone. */
export interface PreparedCg {
  url: string
  type: 'image' | 'video'
  /** Identifies the cut-scene by its MD5 and type. */
  key: string
  segments: VideoSegment[]
  playStrategy: SegmentPlayStrategy | null
}

/** A clip with an address and an MD5, under which its file is stored. */
export type PlayableAnimation = Animation & { anim: string; animMD5: string }

/** A calm clip whose file is on the phone. */
export interface PreparedCalmClip {
  calmAnim: PlayableAnimation
  localUrl: string
}

const isPlayable = (clip: Animation): clip is PlayableAnimation =>
  !!String(clip.anim ?? '').trim() && !!String(clip.animMD5 ?? '').trim()

/** Returns the scene's clips by group, without those that can't be played. */
export const getAnimationGroups = (storyboard: Storyboard | null) =>
  (storyboard?.data?.dialog?.animationGroups ?? [])
    .map(({ emoji, animations }: AnimationGroup) => ({
      emoji,
      animations: (animations ?? []).filter(isPlayable),
    }))
    .filter(({ animations }) => animations.length > 0)

/** Returns the clips for the time in which nobody speaks. */
export function getCalmAnimations(storyboard: Storyboard | null): PlayableAnimation[] {
  const calm = storyboard?.data?.dialog?.defaultAnimation || 'cal'
  return getAnimationGroups(storyboard).flatMap(({ emoji, animations }) => (emoji === calm ? animations : []))
}

export const findAnimationByEmoji = (storyboard: Storyboard | null, emoji: string) =>
  getAnimationGroups(storyboard).find(group => group.emoji === emoji)?.animations[0]
