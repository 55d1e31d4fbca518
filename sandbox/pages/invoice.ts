/*
 * Builds a page that talks with the app through JSON messages in both directions. Its script sends
 * `initData` last, once the listener and buttons are ready, so a quick answer isn't missed.
 * `orderDetail` fills the paragraph with one "name: value" line per entry, and `saveImage` draws
 * those same lines on a canvas and sends it back as a data URL. Outside the app's web view, `tell`
 * does nothing.
 */
import type { Texts } from '../world/types'

/**
 * `empty` stands in the order's paragraph until `orderDetail` replaces it, so a picture requested
 * earlier shows this text.
 */
const WORDS: Record<'empty' | 'more' | 'back', Texts> = {
  empty: { en: 'Open it from an order in the app.', zh: '请在应用内从订单打开。' },
  more: { en: 'Get the app', zh: '下载应用' },
  back: { en: 'Back to the order', zh: '返回订单' },
}

/**
 * Page of an order's invoice. Gets the order from the app, draws it as a picture, and has the app save that to the
 * gallery.
 */
export const invoice = (language: 'en' | 'zh') => `<p id="order">${WORDS.empty[language]}</p>
<p><button id="more">${WORDS.more[language]}</button> <button id="back">${WORDS.back[language]}</button></p>
<script>
  const tell = message => window.ReactNativeWebView?.postMessage(JSON.stringify(message))
  const order = document.getElementById('order')
  const picture = () => {
    const canvas = document.createElement('canvas')
    canvas.width = 750
    canvas.height = 1000
    const pen = canvas.getContext('2d')
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, 750, 1000)
    pen.fillStyle = '#191c32'
    pen.font = '600 44px system-ui'
    pen.fillText(document.title, 60, 120)
    pen.font = '30px system-ui'
    order.innerText.split('\\n').forEach((line, index) => pen.fillText(line, 60, 220 + 60 * index))
    return canvas.toDataURL()
  }
  addEventListener('message', ({ data }) => {
    const message = typeof data === 'string' ? JSON.parse(data) : {}
    if (message.action === 'orderDetail')
      order.innerText = Object.entries(message.data).map(([name, value]) => name + ': ' + value).join('\\n')
    if (message.action === 'saveImage') tell({ action: 'saveImage', image: picture() })
  })
  document.getElementById('more').onclick = () => tell({ action: 'goRoute', jumpUrl: location.origin + '/download' })
  document.getElementById('back').onclick = () => tell({ action: 'goBackPage' })
  tell({ action: 'initData' })
</script>`
