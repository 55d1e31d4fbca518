/**
 * Measures events in a page. All times are Unix times in milliseconds, so that they can be compared between processes.
 */
export interface Probe {
  /**
   * Waits until `holds` is true. `written` is the time of that change in the page, `seen` when the frame with it was
   * displayed.
   */
  shown(holds: () => boolean): Promise<{ written: number; seen: number }>
  /** Resolves with the time at which the sentence's first sound is played. */
  heard(): Promise<number>
  /** The sentence that the role is saying. Emptied before a measurement. */
  sentence: string
}

declare global {
  interface Window {
    probe: Probe
  }
}

/** Runs in every page before its own scripts; must not use anything from outside this function. */
export function installProbe() {
  const wallClock = (time: number) => performance.timeOrigin + time
  const arrivals = new Map<string, (time: number) => void>()
  const observer = new PerformanceObserver(list => {
    for (const entry of list.getEntries() as (PerformanceEntry & {
      identifier: string
      renderTime: number
    })[])
      arrivals.get(entry.identifier)?.(wallClock(entry.renderTime))
  })
  observer.observe({ type: 'element', buffered: true })

  /**
   * Reports when the current frame is displayed. Browsers report this only for elements with `elementtiming`, so one is
   * added to the frame.
   */
  const mark = (arrived: (time: number) => void) => {
    const letter = document.createElement('i')
    const name = `mark ${arrivals.size}`
    letter.textContent = '.'
    letter.setAttribute('elementtiming', name)
    letter.style.cssText = 'position: fixed; left: 0; top: 0; z-index: 2000000'
    arrivals.set(name, time => {
      letter.remove()
      arrived(time)
    })
    document.body.append(letter)
  }

  const listeners: ((time: number) => void)[] = []
  const { start } = AudioBufferSourceNode.prototype
  AudioBufferSourceNode.prototype.start = function (when = 0, ...rest) {
    const context = this.context as AudioContext
    const { contextTime = 0, performanceTime = 0 } = context.getOutputTimestamp()
    const begins = Math.max(when, context.currentTime)
    // Before the sentence has arrived, a slow page may still play the end of the last one.
    for (const tell of window.probe.sentence ? listeners.splice(0) : [])
      tell(wallClock(performanceTime + (begins - contextTime) * 1000))
    start.call(this, when, ...rest)
  }

  window.probe = {
    sentence: '',
    shown: holds =>
      new Promise(resolve => {
        const look = () => {
          if (!holds()) return
          changes.disconnect()
          const written = wallClock(performance.now())
          mark(seen => resolve({ written, seen }))
        }
        const changes = new MutationObserver(look)
        // A canvas gets its width with its first frame.
        changes.observe(document, {
          childList: true,
          subtree: true,
          characterData: true,
          attributeFilter: ['width'],
        })
        look()
      }),
    heard: () => new Promise(resolve => listeners.push(resolve)),
  }

  const { addEventListener } = WebSocket.prototype
  window.WebSocket = class extends WebSocket {
    constructor(address: string | URL, protocols?: string | string[]) {
      super(address, protocols)
      addEventListener.call(this, 'message', event => {
        const { data } = event as MessageEvent
        if (typeof data !== 'string' || !data.includes('sentence_start')) return
        window.probe.sentence = JSON.parse(data).text
      })
    }
  }
}
