/*
 * Serves small web pages from tables of HTML that are built once, when the module loads. `pages`
 * handles two fixed paths first, then looks the path up in `DOCUMENTS` or `OTHERS`, picks English
 * or Chinese, and wraps the body in a shell with the shared `STYLE`. For a path without a page it
 * returns undefined, so the caller can answer in another way. Scripts inside the bodies read the
 * query in the browser, which is why the stored HTML can be the same for every request.
 */
import type { Texts } from '../world/types'
import { captcha, captchaTitle } from './captcha'
import { invoice } from './invoice'
import { payout } from './payout'
import { roleList } from './roleList'

/**
 * `title` fills both the document's title and the heading. `body` is HTML and goes into the page
 * as it stands.
 */
interface Page {
  title: Texts
  body: Texts
}

/**
 * Gives each text a paragraph of its own. The texts aren't escaped, so an ampersand or angle
 * bracket in them counts as markup.
 */
const page = (title: Texts, en: string[], zh: string[]): Page => ({
  title,
  body: { en: en.map(text => `<p>${text}</p>`).join(''), zh: zh.map(text => `<p>${text}</p>`).join('') },
})

/** Documents that the app links to, by the last but one segment of their path. */
const DOCUMENTS: Record<string, Page> = {
  'user-agreement': page(
    { en: 'User agreement', zh: '用户协议' },
    [
      'Characters in this app are made by machines. They can be wrong, and they are no doctors, lawyers or friends of flesh and blood.',
      'Be kind to others, and share nothing that is not yours.',
      'This is the sandbox’s copy. The published agreement is the one that counts.',
    ],
    [
      '应用内的角色由人工智能生成，内容可能有误，不能替代专业意见。',
      '请友善待人，不要分享不属于你的内容。',
      '此页为本地沙盒版本，以正式发布的协议为准。',
    ],
  ),
  'privacy-policy': page(
    { en: 'Privacy policy', zh: '隐私政策' },
    [
      'What you write here stays on this machine: the sandbox has no network.',
      'The published policy says what the real servers keep, why, and for how long.',
    ],
    [
      '你在这里写下的内容只保存在本机：沙盒不联网。',
      '真实服务保存哪些信息、原因与期限，以正式发布的政策为准。',
    ],
  ),
  'logout-instructions': page(
    { en: 'Deleting your account', zh: '账号注销须知' },
    ['Your characters, conversations and diamonds go with the account. Nobody can bring them back.'],
    ['注销后，角色、聊天记录与钻石将一并删除，且无法恢复。'],
  ),
  'service-protocol': page(
    { en: 'Terms of service', zh: '服务协议' },
    ['What is paid for works as described, or is paid back.'],
    ['付费内容与描述不符的，予以退款。'],
  ),
  'value-add-service': page(
    { en: 'Diamonds', zh: '增值服务协议' },
    ['Diamonds buy things inside the app. They are not money, and in the sandbox they cost none.'],
    ['钻石仅用于应用内消费，不能兑换现金；在沙盒中无需付费。'],
  ),
  'creation-guide': page(
    { en: 'How to make a character', zh: '角色创作指南' },
    [
      'Easy mode needs one picture, a name, a voice and a few words. A minute later the character talks.',
      'Write who they are, what happened to them, how they speak and what you are to each other. One small true detail says more than ten adjectives.',
      'In expert mode you decide about everything: looks, persona, way of speaking, outfits and price. Notes are enough to begin with: the assistant turns them into a whole persona.',
    ],
    [
      '简易模式只需要一张图片、一个名字、一个音色和几句话，一分钟后角色就能开口说话。',
      '写下TA是谁、经历过什么、怎么说话，以及你们的关系。一个真实的小细节，胜过十个形容词。',
      '专家模式由你决定一切：外貌、人设、说话方式、服饰和定价。只写几条笔记也可以，AI会帮你扩写成完整的人设。',
    ],
  ),
  'sdk-catalog': page(
    { en: 'Third-party services', zh: '第三方服务清单' },
    ['The sandbox uses none.'],
    ['沙盒未使用任何第三方服务。'],
  ),
}

/**
 * Keyed by the whole path with its leading slash, unlike `DOCUMENTS`. The captcha, invoice and
 * payout bodies are built here once per language, so nothing that differs between requests can go
 * into them.
 */
const OTHERS: Record<string, Page> = {
  '/download': page({ en: 'Get the app', zh: '下载应用' }, ['You have it already.'], ['你已经安装了应用。']),
  '/invite': page(
    { en: 'You are invited', zh: '你收到一份邀请' },
    ['Enter the code when you sign in for the first time.'],
    ['首次登录时填写邀请码即可。'],
  ),
  '/community': page(
    { en: 'The community', zh: '社区' },
    ['Others who talk with characters meet here.'],
    ['在这里认识更多和角色聊天的人。'],
  ),
  '/badge-shop': page(
    { en: 'A badge for whoever you talk to', zh: '把TA戴在身边' },
    ['Real shops sell it. Here it lies beside the simulated phone of the Chinese edition, for nothing.'],
    ['真正的商店才出售它。在这里，它就放在中国版模拟手机旁边，免费使用。'],
  ),
  '/share': page(
    { en: 'Somebody wants you to meet this character', zh: '有人想让你认识这个角色' },
    ['Open the app to say hello.'],
    ['打开应用，去打个招呼吧。'],
  ),
  '/auth/email-verification': { title: captchaTitle, body: { en: captcha('en'), zh: captcha('zh') } },
  '/invoice': {
    title: { en: 'Tax invoice', zh: '税务发票' },
    body: { en: invoice('en'), zh: invoice('zh') },
  },
  '/payout': {
    title: { en: 'Your account with Stripe', zh: '你的Stripe账户' },
    body: { en: payout('en'), zh: payout('zh') },
  },
}

/** The background is white like the app's title bar above the page. */
const STYLE = `
  body { margin: 0 auto; max-width: 36em; padding: 12px 24px 32px; background: #fff; color: #191c32cc; font: 16px/1.65 -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif }
  main { display: flow-root }
  h1 { margin: 12px 0; color: #191c32; font-size: 22px; line-height: 1.35; text-wrap: balance }
  p { text-wrap: pretty }
  code { display: block; padding: 18px; border-radius: 20px; background: #f1eeff; color: #6a4ee0; text-align: center;
    font: 600 24px ui-monospace, monospace; letter-spacing: 4px }
  label { display: flex; align-items: center; gap: 12px; padding: 16px 20px; border-radius: 20px; background: #f1eeff }
  input { width: 20px; height: 20px; margin: 0; accent-color: #7d60ff }
  button { padding: 10px 20px; border: 0; border-radius: 24px; background: #7d60ff; color: #fff; font: inherit }
  button + button { background: #f1eeff; color: #6a4ee0 }`

/**
 * Turns the characters that could start markup or end an attribute into numeric references: "<"
 * becomes "&#60;". One pass handles all four, so the ampersands it inserts aren't escaped again.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/** Returns the web page at this URL; undefined if there is none. */
export function pages({ origin, pathname, searchParams }: URL): Response | undefined {
  // Status 204 allows no body, hence the null.
  if (pathname === '/sa') return new Response(null, { status: 204 })
  // The list needs the origin because its picture and voice addresses are absolute.
  if (pathname === '/role-list.json') return Response.json(roleList(origin))
  // "/docs/privacy-policy/cn" gives the name "privacy-policy" and the place "cn". For other paths
  // the empty array leaves both undefined instead of failing.
  const [, name, place] = pathname.match(/^\/docs\/([a-z-]+)\/(cn|en)$/) ?? []
  // A path under /docs/ is looked up by name alone and doesn't fall back to `OTHERS`.
  const found = name ? DOCUMENTS[name] : OTHERS[pathname]
  if (!found) return
  // Either sign of Chinese is enough: "/docs/privacy-policy/en?lang=zh-CN" is shown in Chinese
  // too. Without "cn" or a `lang` that starts with "zh", the page is English.
  const language = place === 'cn' || searchParams.get('lang')?.startsWith('zh') ? 'zh' : 'en'
  // Any page shows this code below its body if the address has one; an empty code counts as none.
  const code = searchParams.get('code')
  // The invoice's script also draws this title, read from `document.title`, at the top of its
  // picture.
  const title = found.title[language]
  // Only the code comes from the request, so only it is escaped; titles and bodies are constants
  // of this program.
  return new Response(
    `<!doctype html><html lang="${language}"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title><style>${STYLE}</style><main><h1>${title}</h1>${found.body[language]}${
      code ? `<p><code>${escaped(code)}</code></p>` : ''
    }</main></html>`,
    { headers: { 'content-type': 'text/html; charset=utf-8' } },
  )
}
