/**
 * All texts of the app: a file for each area, a row for each text, its languages side by side.
 *
 * One word for one thing:
 *
 * | thing                | en                   | cn       | tw       | es                | ja                   | ko          |
 * | -------------------- | -------------------- | -------- | -------- | ----------------- | -------------------- | ----------- |
 * | whom one talks with  | character, role      | 角色     | 角色     | personaje         | キャラクター         | 캐릭터      |
 * | what they wear       | outfit, clothing     | 服饰     | 服飾     | conjunto          | 衣装                 | 의상        |
 * | how they sound       | voice, sound, timbre | 音色     | 聲音     | voz               | ボイス               | 목소리      |
 * | what they post       | moment               | 朋友圈   | 朋友圈   | momento           | モーメント           | 모먼트      |
 * | … by themselves      | Living Moments       | 动态人生 | 動態人生 | Momentos vivos    | リビングモーメント   | 리빙 모먼트 |
 * | their day            | schedule             | 日程     | 行程     | agenda            | 日程                 | 일정        |
 * | a film of the two    | short drama          | 短剧     | 短劇     | minidrama         | ショートドラマ       | 숏드라마    |
 * | how close they are   | intimacy             | 亲密度   | 親密度   | intimidad         | 親密度               | 친밀도      |
 * | who one is to them   | ID card              | 身份卡   | 身分卡   | tarjeta de identidad | プロフィールカード | 신분 카드  |
 * | what one pays with   | diamond              | 钻石     | 鑽石     | diamante          | ダイヤ               | 다이아      |
 * | what creators earn   | ingot                | 元宝     | 元寶     | lingote           | 金塊                 | 금괴        |
 * | taking it as money   | withdrawal           | 提现     | 提領     | retirada          | 出金                 | 출금        |
 * | what the shop sells  | prop, item           | 道具     | 道具     | objeto            | アイテム             | 아이템      |
 * | unlimited chatting   | chat pass            | 畅聊卡   | 暢聊卡   | pase de chat      | チャットパス         | 채팅 패스   |
 * | proof of who one is  | real-name authentication | 实名认证 | 實名認證 | autenticación de nombre real | 実名認証 | 실명 인증 |
 *
 * Tolvi, Sorvik, Lumeo and Kestrune stay as they are. The tone is a friend's: tú in Spanish, 해요 in Korean,
 * です・ます in Japanese. A text that is joined to a value or to a link brings its own blank or colon.
 */
import { chat } from './chat'
import { common } from './common'
import { devices } from './devices'
import { diamonds } from './diamonds'
import { income } from './income'
import { COLUMN, LanguageKey, type Row } from './languages'
import { login } from './login'
import { moments } from './moments'
import { outfits } from './outfits'
import { role } from './role'
import { roleCreate } from './roleCreate'
import { settings } from './settings'
import { sourceTexts } from './sourceTexts'
import { square } from './square'
import { voices } from './voices'

export { LanguageKey }

/** One table an area; a key stands in one of them. */
export const TABLES = [
  chat,
  common,
  devices,
  diamonds,
  income,
  login,
  moments,
  outfits,
  role,
  roleCreate,
  settings,
  square,
  voices,
]

type KeyOf<AnyTable> = AnyTable extends unknown ? keyof AnyTable : never
/** Every key that `t` knows. */
export type TextKey = KeyOf<(typeof TABLES)[number]>

// Maps, because keys and sentences also come from the server: "constructor" is no text. One object of all
// tables would take thirty times as long to build.
const byKey = new Map<string, Row>(TABLES.flatMap(table => Object.entries<Row>(table)))
const bySentence = new Map(Object.entries(sourceTexts))

/** The text of a key in one language, else in English. */
export function keyedText(key: string, language: LanguageKey): string | undefined {
  const row = byKey.get(key)
  return row?.[COLUMN[language]] ?? row?.en
}

/** What a Chinese sentence of the code, or of the server, reads in one language, else in English. */
export function sourceText(sentence: string, language: LanguageKey): string | undefined {
  const row = bySentence.get(sentence)
  if (!row || language === LanguageKey.zhCN) return row && sentence
  return row[COLUMN[language] as keyof typeof row] ?? row.en
}
