/** What a measured page tells of itself. Times are milliseconds of the wall clock, which all processes share. */
export interface Probe {
  /** When the page has come to hold this, and when the frame that shows it has reached the glass. */
  shown(holds: () => boolean): Promise<{ written: number; seen: number }>
  /** When the next sound leaves the page for the loudspeaker. */
  heard(): Promise<number>
  /** The sentence that the role is at. */
  sentence: string
}

declare global {
  interface Window {
    probe: Probe
  }
}

/** Runs in every page before its own code, and stands by itself. */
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
   * The browser tells when a marked letter has reached the glass, which it tells of no other thing. So one is added
   * to the very frame that is asked about.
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
    for (const tell of listeners.splice(0)) tell(wallClock(performanceTime + (begins - contextTime) * 1000))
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
        changes.observe(document, { childList: true, subtree: true, characterData: true })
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
