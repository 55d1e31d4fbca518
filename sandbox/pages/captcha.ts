/*
 * Shows a checkbox whose change posts a fixed success result to the app, with the `requestId` from
 * the page's own address, so the stored markup needs no request data.
 */
import type { Spoken, Texts } from '../world/types'

const WORDS: Record<Spoken, string> = { en: 'I am a person', zh: '我是真人' }

export const captchaTitle: Texts = { en: 'One moment', zh: '请稍候' }

/** Page with a captcha; reports its result to the app. */
export const captcha = (language: Spoken) => `
<label><input type="checkbox" onchange="answer()"> ${WORDS[language]}</label>
<script>
  const answer = () => ReactNativeWebView.postMessage(JSON.stringify({
    type: 'sorvik-email-captcha',
    requestId: new URLSearchParams(location.search).get('requestId'),
    status: 'success',
    token: 'person',
  }))
</script>`
