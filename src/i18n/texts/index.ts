/**
 * All texts of the app: a file for each area, a row for each text, its languages side by side.
 *
 * Terms that all texts use:
 *
 * | thing                | en                   | cn       | tw       | es                | ja                   | ko          |
 * | -------------------- | -------------------- | -------- | -------- | ----------------- | -------------------- | ----------- |
 * | chat partner         | character, role      | 角色     | 角色     | personaje         | キャラクター         | 캐릭터      |
 * | a role's clothes     | outfit, clothing     | 服饰     | 服飾     | conjunto          | 衣装                 | 의상        |
 * | a role's voice       | voice, sound, timbre | 音色     | 聲音     | voz               | ボイス               | 목소리      |
 * | a role's post        | moment               | 朋友圈   | 朋友圈   | momento           | モーメント           | 모먼트      |
 * | automatic posts      | Living Moments       | 动态人生 | 動態人生 | Momentos vivos    | リビングモーメント   | 리빙 모먼트 |
 * | a role's day         | schedule             | 日程     | 行程     | agenda            | 日程                 | 일정        |
 * | film: role and user  | short drama          | 短剧     | 短劇     | minidrama         | ショートドラマ       | 숏드라마    |
 * | affinity to a role   | intimacy             | 亲密度   | 親密度   | intimidad         | 親密度               | 친밀도      |
 * | user, for the role   | ID card              | 身份卡   | 身分卡   | tarjeta de identidad | プロフィールカード | 신분 카드  |
 * | paid currency        | diamond              | 钻石     | 鑽石     | diamante          | ダイヤ               | 다이아      |
 * | creators' income     | ingot                | 元宝     | 元寶     | lingote           | 金塊                 | 금괴        |
 * | paying it out        | withdrawal           | 提现     | 提領     | retirada          | 出金                 | 출금        |
 * | goods in the shop    | prop, item           | 道具     | 道具     | objeto            | アイテム             | 아이템      |
 * | unlimited chatting   | chat pass            | 畅聊卡   | 暢聊卡   | pase de chat      | チャットパス         | 채팅 패스   |
 * | proof of identity    | real-name authentication | 实名认证 | 實名認證 | autenticación de nombre real | 実名認証 | 실명 인증 |
 *
 * Tolvi, Sorvik, Lumeo and Kestrune aren't translated. The tone is friendly: tú in Spanish, 해요 in Korean,
 * です・ます in Japanese. A text next to a value or a link contains the space or colon between the two.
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

/** One table for each area. Every key is in one table only. */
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

// Maps, because keys and sentences also come from the server: an object would find "constructor". Merging all tables
// into one object would take thirty times as long.
const byKey = new Map<string, Row>(TABLES.flatMap(table => Object.entries<Row>(table)))
const bySentence = new Map(Object.entries(sourceTexts))

/** Returns the text of a key in this language, or else in English. */
export function keyedText(key: string, language: LanguageKey): string | undefined {
  const row = byKey.get(key)
  return row?.[COLUMN[language]] ?? row?.en
}

/** Returns the translation of a Chinese sentence into this language, or else into English. */
export function sourceText(sentence: string, language: LanguageKey): string | undefined {
  const row = bySentence.get(sentence)
  if (!row || language === LanguageKey.zhCN) return row && sentence
  return row[COLUMN[language] as keyof typeof row] ?? row.en
}
