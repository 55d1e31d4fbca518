import { Scope } from '../../src/core/Scope'
import { MINUTE } from '../../src/core/time'
import { element } from '../phone/element'

/** A verification code that a real server would send by e-mail or text message. */
interface Code {
  to: string
  code: string
  sentAt: number
}

/** Older codes aren't shown when the page opens. */
const FRESH = MINUTE

const STYLE = `
  .code { position: fixed; z-index: 10; left: 20px; top: 20px; width: 216px; padding: 14px 18px; border-radius: 20px; text-align: center;
    display: block; place-items: stretch; height: auto; color: #ffffff99; font-size: 13px; line-height: 1.4; background: #282841; box-shadow: 0 12px 40px #0009;
    border: 0; cursor: pointer; animation: code-in .3s cubic-bezier(.2, .8, .2, 1) }
  .code:hover { background: #32324f }
  .code b { display: block; margin: 2px 0; color: #ffda84; font-size: 28px; letter-spacing: 2px; font-variant-numeric: tabular-nums }
  .code span { display: block; overflow: hidden; text-overflow: ellipsis; white-space: nowrap }
  @keyframes code-in { from { opacity: 0; transform: translateY(-12px) } }`

/**
 * Shows each verification code as a notification until it is used or expired. A click fills it in on the phone.
 */
export function watchCodes(fillIn: (code: string) => void) {
  document.head.append(element('style', {}, STYLE))
  let scope = new Scope()
  const show = (newest?: Code) => {
    scope.end()
    scope = new Scope()
    if (!newest) return
    const { to, code, sentAt } = newest
    const age = Date.now() - sentAt
    if (age > FRESH) return
    const card = element(
      'button',
      { class: 'code', 'data-testid': 'code', 'aria-live': 'polite' },
      element('span', {}, to.includes('@') ? `Mail for ${to}` : `Message for ${to}`),
      element('b', {}, code.replace(/^.../, '$& ')),
      element('span', {}, 'Click to fill in'),
    )
    card.onclick = () => fillIn(code)
    document.body.append(card)
    scope.own(() => card.remove())
    scope.after(2 * FRESH - age, scope.end)
  }
  const codes = new EventSource('/sandbox/codes')
  codes.onmessage = ({ data }) => show((JSON.parse(data) as Code[]).at(-1))
}
