import type { LoadingOverlay } from '../../src/native/loadingOverlay'

const STYLE = `
  .loading { position: fixed; inset: 0; z-index: 850000; display: grid; place-items: center }
  .loading > div { min-width: 104px; min-height: 104px; padding: 12px; box-sizing: border-box; border-radius: 24px;
    display: grid; place-items: center; gap: 8px; justify-items: center; color: #fff; font-size: 14px;
    background: rgb(24 24 44 / 0.82); animation: loading-in 0.2s ease-out }
  .loading svg { width: 64px; height: 64px; overflow: visible }
  .loading .ring { transform-origin: 50px 50px; animation: loading-turn 1.6s linear infinite }
  .loading .star { transform-origin: 50px 50px; animation: loading-breathe 1.6s ease-in-out infinite }
  @keyframes loading-in { from { opacity: 0 } }
  @keyframes loading-turn { to { transform: rotate(1turn) } }
  @keyframes loading-breathe { 50% { transform: scale(0.72) } }`

const LANTERN = `
  <svg viewBox="0 0 100 100" fill="none" stroke-linecap="round" stroke-linejoin="round">
    <path class="ring" d="M50 8a42 42 0 0 1 42 42M50 92A42 42 0 0 1 8 50" stroke="#9881FF" stroke-width="8"/>
    <path class="star" d="M50 26C52.5 42 58 47.5 74 50C58 52.5 52.5 58 50 74C47.5 58 42 52.5 26 50C42 47.5 47.5 42 50 26Z"
      fill="#FFDA84" stroke="#FFDA84" stroke-width="5"/>
  </svg>`

const shown = new Map<string, HTMLElement>()
let count = 0

export const loadingOverlay: LoadingOverlay = {
  async showLoading({ modal, backgroundAlpha, title }) {
    const index = String(++count)
    if (typeof document === 'undefined') return index
    const overlay = document.createElement('div')
    overlay.className = 'loading'
    overlay.role = 'status'
    overlay.ariaLabel = title || 'Loading'
    overlay.dataset.testid = 'loading'
    overlay.style.background = `rgb(0 0 0 / ${backgroundAlpha})`
    overlay.style.pointerEvents = modal === '1' ? 'auto' : 'none'
    overlay.innerHTML = `<style>${STYLE}</style><div>${LANTERN}<span></span></div>`
    overlay.querySelector('span')!.textContent = title
    document.body.append(overlay)
    shown.set(index, overlay)
    return index
  },
  hideLoading(index) {
    shown.get(index)?.remove()
    shown.delete(index)
  },
}
