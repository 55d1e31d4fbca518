// Draws the panels of the badge's shop page, once for each language: badgePanels.ts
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

/** Heights of the panels at a width of 1125, as the shop's page expects them. */
const HEIGHTS = [1125, 1962, 1938, 2055, 1806, 2390, 1980, 1950, 1538, 2007, 2274, 7034, 165]
const WIDTH = 750
const SCALE = WIDTH / 1125

const LANGUAGES = ['en', 'zh', 'es', 'ja', 'ko']

interface Panel {
  /** One text for each language. */
  texts: string[]
  role: string
  light: string
  signs: string[]
}

const PANELS: Panel[] = [
  {
    texts: [
      'Wear who you talk to',
      '把TA戴在身边',
      'Lleva contigo a quien te habla',
      '話し相手を、身につける',
      '대화 상대를 몸에 지니세요',
    ],
    role: 'fox',
    light: '#FFB45C',
    signs: [],
  },
  {
    texts: [
      'One press, and you talk',
      '按一下，就能说话',
      'Pulsa y habla',
      '押すだけで、話せる',
      '한 번 누르면 대화',
    ],
    role: 'robot',
    light: '#6EC8BE',
    signs: ['microphone', 'chat-circle-dots', 'speaker-high'],
  },
  {
    texts: [
      'A round screen, full of moods',
      '一块圆屏，许多心情',
      'Una pantalla redonda, mil estados de ánimo',
      '丸い画面に、たくさんの気持ち',
      '둥근 화면, 수많은 기분',
    ],
    role: 'cat',
    light: '#FFDA84',
    signs: ['heart', 'music-notes', 'sparkle'],
  },
  {
    texts: [
      'Online at home, and outside',
      '在家Wi-Fi，出门4G',
      'En línea en casa y fuera',
      '家でも外でも、つながる',
      '집에서도 밖에서도 연결',
    ],
    role: 'owl',
    light: '#7D9CFF',
    signs: ['wifi-high', 'cell-signal-full'],
  },
  {
    texts: [
      'See what they are up to',
      '看见TA的一天',
      'Mira cómo le va el día',
      '今日の過ごし方が見える',
      '하루를 들여다봐요',
    ],
    role: 'girl',
    light: '#A6B8FF',
    signs: ['sun', 'cloud', 'moon-stars'],
  },
  {
    texts: [
      'Another character, any time',
      '想换谁，就换谁',
      'Otro personaje, cuando quieras',
      'いつでも、別のキャラクターに',
      '언제든 다른 캐릭터로',
    ],
    role: 'dragon',
    light: '#FF99AA',
    signs: ['user-switch', 'device-mobile'],
  },
  {
    texts: [
      'On your bag, and on your mind',
      '挂在包上，也放在心上',
      'En tu bolso y en tu cabeza',
      'バッグにも、心にも',
      '가방에도, 마음에도',
    ],
    role: 'fox',
    light: '#FFB45C',
    signs: ['backpack', 'heart'],
  },
  {
    texts: ['Soft at night', '夜里也温柔', 'Suave de noche', '夜は、やさしく', '밤에는 부드럽게'],
    role: 'owl',
    light: '#7D60FF',
    signs: ['moon', 'speaker-low', 'drop-half'],
  },
  {
    texts: ['In the box', '盒子里有什么', 'En la caja', '箱の中身', '상자 안에는'],
    role: 'robot',
    light: '#6EC8BE',
    signs: ['medal', 'usb', 'book-open'],
  },
  {
    texts: ['Ready in a minute', '一分钟就好', 'En marcha en un minuto', '一分で準備完了', '1분이면 준비 끝'],
    role: 'cat',
    light: '#FFDA84',
    signs: ['bluetooth', 'wifi-high', 'qr-code'],
  },
  {
    texts: [
      'Or driven by your own agent',
      '也听你自己的智能体',
      'O con tu propio agente',
      '自分のエージェントでも動く',
      '내 에이전트로도 움직여요',
    ],
    role: 'girl',
    light: '#A6B8FF',
    signs: ['terminal-window', 'plugs-connected'],
  },
]
const FACTS: [icon: string, ...texts: string[]][] = [
  ['monitor', 'Round screen', '圆形屏幕', 'Pantalla redonda', '丸い画面', '둥근 화면'],
  ['wifi-high', 'Wi-Fi of 2.4 GHz', 'Wi-Fi 2.4G', 'Wi-Fi de 2,4 GHz', 'Wi-Fi 2.4GHz', '2.4GHz Wi-Fi'],
  [
    'cell-signal-full',
    '4G where there is no Wi-Fi',
    '没有Wi-Fi时用4G',
    '4G donde no hay Wi-Fi',
    'Wi-Fiがなければ4G',
    'Wi-Fi가 없으면 4G',
  ],
  [
    'bluetooth',
    'Bluetooth for its first network',
    '蓝牙配网',
    'Bluetooth para su primera red',
    '最初の接続はBluetoothで',
    '첫 연결은 블루투스로',
  ],
  ['sim-card', '32 GB of storage', '32G 存储', '32 GB de memoria', '32GBのメモリー', '32GB 저장 공간'],
  [
    'microphone',
    'One key, one microphone',
    '一个按键，一个麦克风',
    'Una tecla, un micrófono',
    'ボタンひとつ、マイクひとつ',
    '버튼 하나, 마이크 하나',
  ],
  ['speaker-high', 'One loudspeaker', '一个扬声器', 'Un altavoz', 'スピーカーひとつ', '스피커 하나'],
  [
    'battery-full',
    'A day with one charge',
    '充一次，陪一天',
    'Un día con una carga',
    '一回の充電で一日',
    '한 번 충전으로 하루',
  ],
  [
    'usb',
    'Charges with any USB-C cable',
    'USB-C 充电',
    'Se carga con cualquier USB-C',
    'USB-Cで充電',
    'USB-C 충전',
  ],
  [
    'shield-check',
    'Can be given to somebody else',
    '可以解绑，可以转让',
    'Se puede regalar a otra persona',
    'ほかの人に譲れます',
    '다른 사람에게 줄 수 있어요',
  ],
  [
    'headset',
    'Customer service answers',
    '有问题，找客服',
    'Atención al cliente responde',
    'サポートがお答えします',
    '고객센터가 답해요',
  ],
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
const IN_DETAIL = ['In detail', '参数', 'En detalle', '仕様', '사양']

const section = (language: number) => (height: number, index: number) => {
  const panel = PANELS[index]
  const size = `height:${Math.round(height * SCALE)}px`
  if (panel)
    return `<section style="${size};--light:${panel.light}">${badge(panel.role, height * SCALE - (panel.signs.length ? 590 : 280))}<h1>${panel.texts[language]}</h1>${signs(panel.signs)}</section>`
  if (height < 1000) return `<section style="${size}" class="foot">Tolvi</section>`
  const rows = FACTS.map(([name, ...texts]) => `<li>${icon(name)}<b>${texts[language]}</b></li>`)
  return `<section style="${size};--light:#7D60FF" class="facts"><h1>${IN_DETAIL[language]}</h1><ul>${rows.join('')}</ul></section>`
}

const pageIn = (language: number) => `<!doctype html><style>
  body { margin: 0; width: ${WIDTH}px; color: #fff; font-family: 'Noto Sans CJK SC', 'Inter', system-ui, sans-serif }
  section { position: relative; box-sizing: border-box; padding: 84px 42px; overflow: hidden; text-align: center; display: flex; flex-direction: column;
    align-items: center; justify-content: space-evenly; background: radial-gradient(circle at 50% 42%, color-mix(in srgb, var(--light) 34%, transparent), transparent 62%), linear-gradient(#18182C, #2A2160 50%, #18182C) }
  h1 { position: relative; z-index: 1; margin: 0; font-size: 58px; line-height: 76px; font-weight: 700; text-shadow: 0 2px 24px #0D0917 }
  .badge { flex: none; margin: 0 auto; overflow: visible; fill: none; filter: drop-shadow(0 30px 60px #0009) }
  .signs { display: flex; gap: 44px }
  .signs i { width: 132px; height: 132px; border-radius: 50%; display: grid; place-items: center; background: #ffffff14 }
  .signs svg { width: 64px; fill: #fff }
  ul { flex: 1; display: flex; flex-direction: column; justify-content: space-around; width: 100%; margin: 80px 0 0; padding: 0; list-style: none; text-align: left }
  li { display: flex; align-items: center; gap: 44px; height: 300px; padding: 0 48px; border-radius: 24px; background: #C9BEFF14 }
  li svg { flex: none; width: 108px; fill: #FFDA84 }
  b { font-size: 40px; line-height: 56px; text-align: left }
  .foot { padding: 0; justify-content: center; font-size: 28px; color: #ffffff99; background: linear-gradient(#18182C, #100D1D) }
</style>${HEIGHTS.map(section(language)).join('')}`

const browser = await driver.launch({ executablePath: chromium(), args: CHROMIUM_FLAGS })
const page = await browser.newPage({ viewport: { width: WIDTH, height: 1000 } })
const raw = path.join(fs.mkdtempSync(path.join(os.tmpdir(), 'badge-')), 'panel.png')
for (const [language, name] of LANGUAGES.entries()) {
  await page.setContent(pageIn(language))
  fs.mkdirSync(path.join(target, name), { recursive: true })
  for (const [index, panel] of (await page.$$('section')).entries()) {
    await panel.screenshot({ path: raw })
    const file = path.join(target, name, `${index + 1}.webp`)
    execFileSync('ffmpeg', ['-v', 'error', '-y', '-i', raw, '-quality', '78', file])
  }
}
await browser.close()
