import { expect, test, vi } from 'vitest'
import { MaskedPlayer } from './MaskedPlayer'

/** A video element that plays a clip of ten frames. */
class Video {
  src = ''
  duration = 10
  currentTime = 0
  paused = true
  ended = false
  error = null
  onloadeddata?: () => void
  onerror?: () => void
  onended?: () => void
  #draw?: (now: number, frame: { mediaTime: number }) => void

  load() {
    const isBroken = this.src === 'broken'
    if (this.src) queueMicrotask(() => (isBroken ? this.onerror?.() : this.onloadeddata?.()))
  }
  removeAttribute() {
    this.src = ''
  }
  async play() {
    this.paused = this.ended = false
  }
  pause() {
    this.paused = true
  }
  requestVideoFrameCallback(draw: (now: number, frame: { mediaTime: number }) => void) {
    this.#draw = draw
  }

  frame() {
    if (this.ended) return
    const draw = this.#draw
    this.#draw = undefined
    this.ended = this.currentTime++ === this.duration
    if (this.ended) this.onended?.()
    else draw?.(0, { mediaTime: this.currentTime })
  }
}

function open() {
  const videos: Video[] = []
  const createElement = () => {
    videos.push(new Video())
    return videos.at(-1)
  }
  vi.stubGlobal('document', { createElement })
  /** One entry per event: the name of a clip that started, the phase of a reaction, or "failed". */
  const told: string[] = []
  /** The clips at whose beginning the app queues the next. */
  const followed: string[] = []
  const show = ({ currentUrl }: { currentUrl: string }) => told.push(currentUrl)
  const player = new MaskedPlayer(
    { getContext: () => null, addEventListener() {} } as unknown as HTMLCanvasElement,
    {
      play: show,
      switched(event) {
        show(event)
        followed.push(event.currentUrl)
      },
      presented() {},
      reaction: ({ phase }) => told.push(phase),
      pause() {},
      stop() {},
      end() {},
      error: () => told.push('failed'),
      preloadError: () => told.push('failed'),
    },
    async path => path,
  )
  return {
    player,
    told,
    followed,
    async pass(frames: number) {
      for (let frame = 0; frame < frames; frame++) {
        for (const video of videos.filter(({ paused }) => !paused)) video.frame()
        await new Promise(setImmediate)
      }
    },
  }
}

test('a clip repeats until another one is queued, which comes at its end', async () => {
  const { player, told, pass } = open()
  player.playUrl('a')
  await pass(15)
  expect(told).toEqual(['a', 'a'])
  player.setNext('b')
  expect(told).toEqual(['a', 'a'])
  await pass(10)
  expect(told).toEqual(['a', 'a', 'b'])
})

test('a clip that can’t be played leaves the one before it playing', async () => {
  const { player, told, pass } = open()
  player.playUrl('a')
  await pass(3)
  player.playUrl('broken')
  await pass(10)
  player.setNext('broken')
  await pass(20)
  expect(told.slice(0, 5)).toEqual(['a', 'failed', 'a', 'failed', 'a'])
})

/** The reaction may come at any frame of the calm clip, or during its repetition. */
test.each(Array.from({ length: 14 }, (_, frame) => frame + 2))(
  'a reaction shows at once and the calm clip goes on, also when it is called off: after frame %i',
  async frame => {
    for (const isCancelled of [false, true]) {
      const { player, told, followed, pass } = open()
      player.playUrl('calm')
      await pass(2)
      player.prepareOutfitReaction('calm', 1, 'wink', 7)
      await pass(frame)
      player.allowOutfitReaction(7)
      await pass(isCancelled ? 1 : 3)
      if (isCancelled) player.cancelOutfitReaction(7)
      else expect(told.at(-1)).toBe('wink')
      await pass(30)
      expect(told).toContain(isCancelled ? 'cancelled' : 'finished')
      expect(told.slice(-2)).toEqual(['calm', 'calm'])
      expect(followed.at(-1)).toBe('calm')
    }
  },
)
