import type { Texts } from '../world/types'

const WORDS: Record<'why' | 'open' | 'done', Texts> = {
  why: {
    en: 'Stripe sends money to accounts that were opened by their owner.',
    zh: 'Stripe仅向本人已开通的账户付款。',
  },
  open: { en: 'Open my account', zh: '开通我的账户' },
  done: { en: 'Your account is open. Close this page.', zh: '账户已开通，请关闭此页。' },
}

/** Page for the onboarding of a Stripe account; here a button finishes it. */
export const payout = (language: 'en' | 'zh') => `<p id="why">${WORDS.why[language]}</p>
<p><button id="open">${WORDS.open[language]}</button></p>
<script>
  document.getElementById('open').onclick = async ({ target }) => {
    const account = new URLSearchParams(location.search).get('account')
    await fetch('/sandbox/stripe', { method: 'POST', body: JSON.stringify({ account }) })
    document.getElementById('why').textContent = '${WORDS.done[language]}'
    target.remove()
  }
</script>`
