/*
 * Builds both steps as two forms in one page, of which the script shows one, depending on whether
 * the address has an `owner`. Sending the first form adds the name to the address and loads the
 * page again, which keeps other parameters such as `account`. Sending the second posts that
 * `account`, without the number typed in, and then replaces the form's content with the closing
 * words.
 */
import type { Texts } from '../world/types'

/**
 * The script puts `done` between single quotes, so an apostrophe in one of its translations would
 * end the string early and break the script.
 */
const WORDS: Record<'why' | 'owner' | 'next' | 'rules' | 'help' | 'bank' | 'open' | 'done', Texts> = {
  why: {
    en: 'Stripe sends money to accounts that were opened by their owner.',
    zh: 'Stripe仅向本人已开通的账户付款。',
  },
  owner: { en: 'Your name', zh: '姓名' },
  next: { en: 'Continue', zh: '继续' },
  rules: {
    en: 'The account has to be yours. Its bank has to be in the country where you live, and has to accept transfers in its currency. The first transfer takes up to fourteen days, later ones two.',
    zh: '账户须为本人所有，开户行须位于你的居住国家或地区，并支持当地货币转账。首次转账最长需要十四天，之后为两天。',
  },
  help: { en: 'Questions?', zh: '有疑问？' },
  bank: { en: 'Account number', zh: '银行账号' },
  open: { en: 'Open my account', zh: '开通我的账户' },
  done: { en: 'Your account is open. Close this page.', zh: '账户已开通，请关闭此页。' },
}

/**
 * Form of two steps for the onboarding of a Stripe account. The second one is as high as a phone's screen, with its
 * field at the bottom, and has links to other apps.
 */
export const payout = (language: 'en' | 'zh') => {
  // Fixes the language, so that the template below names only the text.
  const words = (key: keyof typeof WORDS) => WORDS[key][language]
  // The rule for forms leaves out hidden ones: a plain `display: flex` would override the `hidden`
  // attribute and show both steps at once.
  return `<style>
  form:not([hidden]) { display: flex; flex-direction: column; gap: 20px }
  form [name=bank] { margin-top: 40vh }
  form input { width: auto; padding: 14px; border: 1px solid #c9cdd4; border-radius: 12px; font: inherit }
</style>
<form>
  <p>${words('why')}</p>
  <input name="owner" placeholder="${words('owner')}">
  <button>${words('next')}</button>
</form>
<form hidden>
  <p>${words('rules')}</p>
  <p>${words('help')} <a href="mailto:help@stripe.invalid">help@stripe.invalid</a>
    <a href="tel:+15550100">+1 555 0100</a> <a href="weixin://dl/chat">WeChat</a></p>
  <input name="bank" placeholder="${words('bank')}" inputmode="numeric">
  <button>${words('open')}</button>
</form>
<script>
  const [first, second] = document.forms
  const address = new URL(location)
  const isSecond = address.searchParams.has('owner')
  first.hidden = isSecond
  second.hidden = !isSecond
  first.onsubmit = event => {
    event.preventDefault()
    address.searchParams.set('owner', first.owner.value)
    location.assign(address)
  }
  second.onsubmit = async event => {
    event.preventDefault()
    const account = address.searchParams.get('account')
    await fetch('/sandbox/stripe', { method: 'POST', body: JSON.stringify({ account }) })
    second.textContent = '${words('done')}'
  }
</script>`
}
