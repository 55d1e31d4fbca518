import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { openStage, picture } from './browser'
import { meet } from './talking'

const stage = await openStage()

/** Returns all visible texts and accessibility labels. */
const texts = (app: Frame): Promise<string[]> =>
  app.locator('#root').evaluate(root => {
    const found: string[] = []
    const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT)
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const text = node instanceof Element ? node.getAttribute('aria-label') : node.textContent
      if (text?.trim()) found.push(text.trim())
    }
    return found
  })

/** A missing text shows its key, such as "chat.text.retry". */
const isKey = (text: string) => /^[a-z]\w*(\.\w+)+$/.test(text)

test.each([
  { lang: 'en-US', invitation: 'Type a message' },
  { lang: 'es-ES', invitation: 'Escribe un mensaje' },
  { lang: 'ja-JP', invitation: 'メッセージを入力' },
  { lang: 'ko-KR', invitation: '메시지 입력' },
  { lang: 'zh-CN', invitation: '输入消息' },
  { lang: 'zh-TW', invitation: '輸入訊息' },
])('the app speaks $lang from the first start', async ({ lang, invitation }) => {
  const phone = await stage.phone({ lang })
  const { app, page } = phone
  await meet(phone)
  await app.getByTestId('current-role').click()
  await app.getByTestId('add-role').waitFor()
  await picture(phone, `language-${lang}`)
  const home = await texts(app)
  await app.getByTestId('chat-text-entry').getByText(invitation).click()
  await app.getByTestId('chat-input').waitFor()
  const composer = await texts(app)
  expect([...home, ...composer].filter(isKey)).toEqual([])
  await page.context().close()
})
