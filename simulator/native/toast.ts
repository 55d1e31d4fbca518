import type { NativeToast } from '../../src/native/toast'
import { element } from '../phone/element'

const SHOWN_FOR = { short: 2000, long: 5000 }

let shown: HTMLElement | undefined

/** Shown above everything, dialogs included. A new toast replaces the current one. */
export const nativeToast: NativeToast = {
  show({ message, duration }) {
    if (typeof document === 'undefined') return
    shown?.remove()
    const style =
      'position:fixed;left:50%;top:50%;transform:translate(-50%,-50%);width:max-content;max-width:80%;box-sizing:border-box;padding:12px 20px;' +
      'border-radius:16px;background:#282841f2;box-shadow:0 8px 32px #0007;color:#fff;font-size:15px;line-height:1.45;text-align:center;' +
      'white-space:pre-wrap;text-wrap:pretty;overflow-wrap:anywhere;pointer-events:none;animation:appear .2s;z-index:2147483647'
    const toast = element('div', { role: 'status', style }, message)
    shown = toast
    document.body.append(toast)
    setTimeout(() => {
      toast.animate({ opacity: 0 }, 140).onfinish = () => toast.remove()
    }, SHOWN_FOR[duration])
  },
}
