// Draws the panels that present the badge in its shop: badgePanels.ts
import { execFileSync } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { chromium as driver } from 'playwright-core'
import { CHROMIUM_FLAGS, chromium } from '../../../scripts/chromium'
import { badgeDrawing, ROUND } from '../../../simulator/badge/drawing'

const root = path.join(import.meta.dirname, '../../..')
const media = path.join(root, 'sandbox/world/media')
const target = path.join(media, 'badge')

/** As the shop's page lays them out, where each is 1125 wide. */
const HEIGHTS = [1125, 1962, 1938, 2055, 1806, 2390, 1980, 1950, 1538, 2007, 2274, 7034, 165]
const WIDTH = 750
const SCALE = WIDTH / 1125

interface Panel {
  zh: string
  en: string
  role: string
  light: string
  signs: string[]
}

const PANELS: Panel[] = [
  { zh: '把TA戴在身边', en: 'Wear who you talk to', role: 'fox', light: '#FFB45C', signs: [] },
  {
    zh: '按一下，就能说话',
    en: 'One press, and you talk',
    role: 'robot',
    light: '#6EC8BE',
    signs: ['microphone', 'chat-circle-dots', 'speaker-high'],
  },
  {
    zh: '一块圆屏，许多心情',
    en: 'A round screen, full of moods',
    role: 'cat',
    light: '#FFDA84',
    signs: ['heart', 'music-notes', 'sparkle'],
  },
  {
    zh: '在家Wi-Fi，出门4G',
    en: 'Online at home, and outside',
    role: 'owl',
    light: '#7D9CFF',
    signs: ['wifi-high', 'cell-signal-full'],
  },
  {
    zh: '看见TA的一天',
    en: 'See what they are up to',
    role: 'girl',
    light: '#A6B8FF',
    signs: ['sun', 'cloud', 'moon-stars'],
  },
  {
    zh: '想换谁，就换谁',
    en: 'Another character, any time',
    role: 'dragon',
    light: '#FF99AA',
    signs: ['user-switch', 'device-mobile'],
  },
  {
    zh: '挂在包上，也放在心上',
    en: 'On your bag, and on your mind',
    role: 'fox',
    light: '#FFB45C',
    signs: ['backpack', 'heart'],
  },
  {
    zh: '夜里也温柔',
    en: 'Soft at night',
    role: 'owl',
    light: '#7D60FF',
    signs: ['moon', 'speaker-low', 'drop-half'],
  },
  {
    zh: '盒子里有什么',
    en: 'In the box',
    role: 'robot',
    light: '#6EC8BE',
    signs: ['medal', 'usb', 'book-open'],
  },
  {
    zh: '一分钟就好',
    en: 'Ready in a minute',
    role: 'cat',
    light: '#FFDA84',
    signs: ['bluetooth', 'wifi-high', 'qr-code'],
  },
  {
    zh: '也听你自己的智能体',
    en: 'Or driven by your own agent',
    role: 'girl',
    light: '#A6B8FF',
    signs: ['terminal-window', 'plugs-connected'],
  },
]
const FACTS = [
  ['monitor', '圆形屏幕', 'Round screen'],
  ['wifi-high', 'Wi-Fi 2.4G', 'Networks of 2.4 GHz'],
  ['cell-signal-full', '4G', 'Where there is no Wi-Fi'],
  ['bluetooth', '蓝牙', 'Bluetooth, for its first network'],
  ['sim-card', '32G 存储', '32 GB of storage'],
  ['microphone', '一个按键，一个麦克风', 'One key, one microphone'],
  ['speaker-high', '一个扬声器', 'One loudspeaker'],
  ['battery-full', '充一次，陪一天', 'A day with one charge'],
  ['usb', 'USB-C', 'Charges with any cable of yours'],
  ['shield-check', '可以解绑，可以转让', 'Can be given to somebody else'],
  ['headset', '有问题，找客服', 'Customer service answers'],
]

const icon = (name: string) =>
  fs.readFileSync(path.join(root, `node_modules/@phosphor-icons/core/assets/regular/${name}.svg`), 'utf8')

function badge(role: string, room: number) {
  const portrait = fs.readFileSync(path.join(media, role, 'outfit-1/avatar.webp')).toString('base64')
  const { x, y, size } = ROUND
  const face = `<image href="data:image/webp;base64,${portrait}" x="${x}" y="${y}" width="${size}" height="${size}"/>`
  return `<svg class="badge" style="width:${Math.min(560, Math.round(room / 1.2))}px" viewBox="0 0 300 360">${badgeDrawing(face)}</svg>`
}

const signs = (names: string[]) =>
  `<div class="signs">${names.map(name => `<i>${icon(name)}</i>`).join('')}</div>`
const words = ({ zh, en }: Pick<Panel, 'zh' | 'en'>) => `<h1>${zh}</h1><h2>${en}</h2>`

const section = (height: number, index: number) => {
  const panel = PANELS[index]
  const size = `height:${Math.round(height * SCALE)}px`
  if (panel)
    return `<section style="${size};--light:${panel.light}">${badge(panel.role, height * SCALE - (panel.signs.length ? 590 : 280))}<div>${words(panel)}</div>${signs(panel.signs)}</section>`
  if (height < 1000) return `<section style="${size}" class="foot">Tolvi</section>`
  const rows = FACTS.map(
    ([name, zh, en]) => `<li>${icon(name!)}<div><b>${zh}</b><span>${en}</span></div></li>`,
  )
  return `<section style="${size};--light:#7D60FF" class="facts">${words({ zh: '参数', en: 'In detail' })}<ul>${rows.join('')}</ul></section>`
}

const PAGE = `<!doctype html><style>
  body { margin: 0; width: ${WIDTH}px; color: #fff; font-family: 'Noto Sans CJK SC', 'Inter', system-ui, sans-serif }
  section { position: relative; box-sizing: border-box; padding: 84px 42px; overflow: hidden; text-align: center; display: flex; flex-direction: column;
    align-items: center; justify-content: space-evenly; background: radial-gradient(circle at 50% 42%, color-mix(in srgb, var(--light) 34%, transparent), transparent 62%), linear-gradient(#18182C, #2A2160 50%, #18182C) }
  h1 { position: relative; z-index: 1; margin: 0; font-size: 58px; line-height: 76px; font-weight: 700; text-shadow: 0 2px 24px #0D0917 }
  h2 { position: relative; z-index: 1; margin: 12px 0 0; font-size: 30px; line-height: 42px; font-weight: 400; color: #ffffffb3; text-shadow: 0 2px 24px #0D0917 }
  .badge { flex: none; margin: 0 auto; overflow: visible; fill: none; filter: drop-shadow(0 30px 60px #0009) }
  .signs { display: flex; gap: 44px }
  .signs i { width: 132px; height: 132px; border-radius: 50%; display: grid; place-items: center; background: #ffffff14 }
  .signs svg { width: 64px; fill: #fff }
  ul { flex: 1; display: flex; flex-direction: column; justify-content: space-around; width: 100%; margin: 80px 0 0; padding: 0; list-style: none; text-align: left }
  li { display: flex; align-items: center; gap: 44px; height: 300px; padding: 0 48px; border-radius: 24px; background: #C9BEFF14 }
  li svg { flex: none; width: 108px; fill: #FFDA84 }
  b, li span { display: block } b { font-size: 42px; line-height: 60px } li span { margin-top: 10px; font-size: 28px; line-height: 40px; color: #ffffffb3 }
  .foot { padding: 0; justify-content: center; font-size: 28px; color: #ffffff99; background: #18182C }
</style>${HEIGHTS.map(section).join('')}`

const browser = await driver.launch({ executablePath: chromium(), args: CHROMIUM_FLAGS })
const page = await browser.newPage({ viewport: { width: WIDTH, height: 1000 } })
await page.setContent(PAGE)
fs.mkdirSync(target, { recursive: true })
const raw = path.join(fs.mkdtempSync(path.join(os.tmpdir(), 'badge-')), 'panel.png')
for (const [index, panel] of (await page.$$('section')).entries()) {
  await panel.screenshot({ path: raw })
  const file = path.join(target, `${index + 1}.webp`)
  execFileSync('ffmpeg', ['-v', 'error', '-y', '-i', raw, '-quality', '78', file])
}
await browser.close()
