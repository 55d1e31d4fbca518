import { surroundings } from '../badge/Surroundings'
import { onLeaving, whileAsked } from '../react-native/AppState'
import { isAndroid } from './address'
import { askCounter } from './counter'
import { element } from './element'
import { inPhonesLanguage } from './inPhonesLanguage'

/** "lost" pays, but the app gets an error instead of the result; "later" asks a parent for approval. */
type Button = 'pay' | 'lost' | 'later' | 'fail' | 'cancel'
/** "left": the user has left the payment app without paying; the app gets no result. */
export type CheckoutAnswer = Button | 'left'

export interface Bill {
  /** Name of the store or payment app. */
  payee: string
  what: string
  price: string
  /** Offers "Ask a parent". */
  mayAsk?: boolean
  /** For payment apps: returning to the home screen closes the checkout without a result. */
  isApp?: boolean
}

/** The sheet slides in by less than half of a button's height, so that a quick click hits the intended one. */
const STYLE = `
  .checkout { position: fixed; inset: 0; z-index: 2147483400; display: grid; align-items: end; justify-items: center;
    background: #0009; animation: appear .2s; color: #1c1c1e; font-size: 15px; line-height: 1.4 }
  .checkout > div { width: 100%; max-width: 440px; box-sizing: border-box; padding: 18px 20px 34px; background: #f7f7fa;
    border-radius: 14px 14px 0 0; display: grid; gap: 12px; animation: checkout .28s cubic-bezier(.2, .8, .2, 1) }
  .checkout.android > div { border-radius: 28px 28px 0 0; background: #fff }
  .checkout h2 { margin: 0; font-size: 15px; font-weight: 600; color: #6c6c70 }
  .checkout dl { display: flex; justify-content: space-between; align-items: baseline; margin: 0; padding: 14px 16px;
    border-radius: 12px; background: #fff; font-weight: 600 }
  .checkout.android dl { background: #f1f3f4 }
  .checkout dd { margin: 0; font-size: 20px }
  .checkout button { min-height: 48px; border-radius: 12px; font-size: 16px; color: #0b57d0; background: #0b57d014 }
  .checkout .pay { color: #fff; background: #0b57d0; font-weight: 600 }
  .checkout .fail { color: #b3261e; background: #b3261e14 }
  [data-left] .checkout { visibility: hidden }
  @keyframes checkout { from { transform: translateY(20px) } }`

const BUTTONS: Record<Button, { en: string; zh: string }> = {
  pay: { en: 'Pay', zh: '付款' },
  lost: { en: 'Pay, and lose the answer', zh: '付款，但丢失结果' },
  later: { en: 'Ask a parent', zh: '请家长同意' },
  fail: { en: 'Fail', zh: '付款失败' },
  cancel: { en: 'Cancel', zh: '取消' },
}

/** The checkout of stores and payment apps. It charges nothing. In Node it pays at once. */
export const checkout = {
  async ask({ payee, what, price, mayAsk, isApp }: Bill): Promise<CheckoutAnswer> {
    if (typeof document === 'undefined') return 'pay'
    const answer = new Promise<CheckoutAnswer>(resolve => {
      const answers = (Object.keys(BUTTONS) as Button[]).filter(answer => mayAsk || answer !== 'later')
      const buttons = answers.map(answer => {
        const button = element(
          'button',
          { class: answer, 'data-testid': `checkout-${answer}` },
          inPhonesLanguage(BUTTONS[answer]),
        )
        button.onclick = () => close(answer)
        return button
      })
      const close = (answer: CheckoutAnswer) => {
        stopListening()
        sheet.remove()
        resolve(answer)
      }
      const stopListening = onLeaving(() => isApp && close('left'))
      const sheet = element(
        'div',
        { class: `checkout ${isAndroid ? 'android' : 'ios'}`, role: 'dialog', 'aria-label': payee },
        element('style', {}, STYLE),
        element(
          'div',
          {},
          element('h2', {}, payee),
          element('dl', {}, element('dt', {}, what), element('dd', {}, price)),
          ...buttons,
        ),
      )
      document.body.append(sheet)
      buttons[0]?.focus({ preventScroll: true })
    })
    return whileAsked(answer, isApp || isAndroid)
  },
}

/** Pays an order of the server; `payment` is the data that the server gave the app for it. */
export async function payOrder(payee: string, payment: unknown, isApp = false): Promise<CheckoutAnswer> {
  const words = JSON.stringify(payment)
  const bill = await askCounter<{ what: string; price: string }>('bill', { payment: words })
  const answer = await checkout.ask({ payee, ...bill, isApp })
  if (answer === 'cancel' || answer === 'left') return answer
  const { sends } = await askCounter<{ sends?: 'badge' }>('pay', {
    payment: words,
    isRefused: answer === 'fail',
  })
  if (sends) surroundings.events.emit('ordered')
  return answer
}
