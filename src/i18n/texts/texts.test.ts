import fs from 'node:fs'
import path from 'node:path'
import { describe, expect, test } from 'vitest'
import { keyedText, LanguageKey, sourceText, TABLES, type TextKey } from '.'
import { sourceTexts } from './sourceTexts'

const rows = TABLES.flatMap(table => Object.entries(table))
const languages = Object.values(LanguageKey)
const placeholders = (text: string) => (text.match(/\$\{\w+\}/g) ?? []).sort().join()

test('every language keeps the placeholders', () => {
  const sources = Object.entries(sourceTexts).map(
    ([sentence, row]) => [sentence, { ...row, cn: sentence }] as const,
  )
  const broken = [...rows, ...sources].filter(
    ([, row]) => new Set(Object.values(row).map(placeholders)).size > 1,
  )
  expect(broken).toEqual([])
})

test('no translation is that of a row nearby', () => {
  const copied = [...TABLES, sourceTexts].flatMap(table => {
    const list = Object.entries<Partial<Record<string, string>>>(table)
    return list.flatMap(([key, row], at) =>
      list.slice(at + 1, at + 6).flatMap(([other, next]) => {
        const same = Object.keys(row).filter(language => row[language] === next[language])
        // Rows that mean the same share several languages.
        return same.length === 1 ? [`${key}, ${other}: ${row[same[0]!]}`] : []
      }),
    )
  })
  // Right all the same: in Korean "OK" and "Confirm" are one word.
  expect(copied).toEqual(['确定, 确认: 확인'])
})

test('addresses stand in the settings of a deployment, in no text', () => {
  const texts = [...rows, ...Object.entries(sourceTexts)].flatMap(([key, row]) => [
    key,
    ...Object.values(row),
  ])
  expect(texts.filter(text => /\S@\S|https?:/.test(text))).toEqual([])
})

test('no key stands in two tables', () => {
  const keys = rows.map(([key]) => key)
  expect(keys.filter((key, i) => keys.indexOf(key) !== i)).toEqual([])
})

test('a text that is translated already stays as it is when a toast looks it up again', () => {
  const changed = languages.flatMap(language =>
    rows.flatMap(([key]) => {
      const text = keyedText(key, language)
      const again = text && sourceText(text, language)
      return again && again !== text ? [`${key} (${language}): ${text} → ${again}`] : []
    }),
  )
  expect(changed).toEqual([])
})

describe('the options of a sheet can be told apart', () => {
  const sheets: TextKey[][] = [
    ['chat.album.btn.take_photo', 'roleCreate.actionsheet.pick_album', 'common.title.cancel'],
    ['roleCreate.actionsheet.ai_generate', 'roleCreate.actionsheet.upload_portrait', 'common.title.cancel'],
    [
      'costumeCreate.title.preview_outfit',
      'costumeCreate.title.ai_generated',
      'costumeCreate.title.upload_image',
    ],
    [
      'voiceCreate.text.upload_audio_files',
      'voiceCreate.title.upload_video_record_screen',
      'common.title.cancel',
    ],
    [
      'roleDetail.share.wechat',
      'chat.sidebar.btn.moment',
      'roleDetail.share.qq',
      'common.text.others',
      'roleCreate.btn.save_draft',
      'home.list.menu.redo',
      'home.list.menu.delete',
    ],
  ]
  test.each(languages)('%s', language => {
    for (const sheet of sheets) {
      const options = sheet.map(key => keyedText(key, language))
      expect(new Set(options).size, options.join(' | ')).toBe(sheet.length)
    }
  })
})

/** Returns the Chinese literals within the brackets that open at `start`. */
function literalsInCall(code: string, start: number): string[] {
  const found: string[] = []
  const tokens = /'(?:\\.|[^'\\\n])*'|"(?:\\.|[^"\\\n])*"|`(?:\\.|[^`\\])*`|[()]/g
  tokens.lastIndex = start
  let depth = 0
  for (let token = tokens.exec(code); token; token = tokens.exec(code)) {
    if (token[0] === '(') depth++
    else if (token[0] === ')') depth--
    else if (/\p{Script=Han}/u.test(token[0])) found.push(token[0].slice(1, -1).replaceAll('\\n', '\n'))
    if (!depth) break
  }
  return found
}

test('every Chinese sentence that the code shows or fails with has its row', () => {
  const src = path.join(import.meta.dirname, '../..')
  const files = fs
    .readdirSync(src, { recursive: true, encoding: 'utf8' })
    // The tools are for the product's own staff, and only in one language.
    .filter(file => /(?<!\.test)\.tsx?$/.test(file) && !file.startsWith(path.normalize('page/tools/')))
  const missing = files.flatMap(file => {
    const code = fs.readFileSync(path.join(src, file), 'utf8')
    return [...code.matchAll(/\b(?:FitStr|SafeFitStr|toast|toastLong|toastError|getErrorMsg|Error)(?=\()/g)]
      .flatMap(call => literalsInCall(code, call.index + call[0].length))
      .filter(sentence => sourceText(sentence, LanguageKey.enUS) === undefined)
      .map(sentence => `${file}: ${sentence}`)
  })
  expect(missing).toEqual([])
})
