import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import type { Language } from '../simulator/texts'
import { keyedText, LanguageKey, sourceText, TABLES } from '../src/i18n/texts/index'
import { sourceTexts } from '../src/i18n/texts/sourceTexts'
import { root } from './tools'

interface Scripts {
  /** Script tags of the app, from the page that the bundler has written. */
  phone: string
  frame: string
  /** Address of the script with the code of further screens; empty if it is part of the app's code. */
  further?: string
  /** Script with the texts of each language; empty if they are part of the app's code. */
  languages?: Record<string, string>
}

const ICON = /<use href="phosphor:([\w-]+)"\/>/g
const icon = (name: string) =>
  fs
    .readFileSync(path.join(root, `node_modules/@phosphor-icons/core/assets/regular/${name}.svg`), 'utf8')
    .replace(/<\/?svg[^>]*>/g, '')

/** Writes a site's pages: `index.html` is the phone's frame, `phone.html` the phone. */
export function writePages(site: string, { phone, frame, further = '', languages = {} }: Scripts) {
  const write = (file: string, name: string, slots: Record<string, string>) => {
    let page = fs
      .readFileSync(path.join(root, 'simulator', name, 'index.html'), 'utf8')
      .replace(ICON, (_, name) => icon(name))
    for (const [slot, content] of Object.entries(slots)) page = page.replace(slot, () => content)
    fs.writeFileSync(path.join(site, file), page)
  }
  write('index.html', 'frame', { '<!-- frame -->': frame })
  write('phone.html', 'phone', {
    '<!-- app -->': phone,
    '/* further code */': further,
    '{/* languages */}': JSON.stringify(languages),
  })
}

/** Writes the texts of each language into a script of its own. Returns their addresses. */
export function writeLanguages(site: string): Record<string, string> {
  const keys = TABLES.flatMap(table => Object.keys(table))
  const read = (texts: string[], look: (text: string) => string | undefined) =>
    Object.fromEntries(texts.map(text => [text, look(text)!]))
  fs.mkdirSync(path.join(site, 'texts'))
  return Object.fromEntries(
    Object.values(LanguageKey).map(language => {
      const texts: Language = {
        keyed: read(keys, key => keyedText(key, language)),
        sources: read(Object.keys(sourceTexts), sentence => sourceText(sentence, language)),
      }
      const script = `texts['${language}']=${JSON.stringify(texts)}`
      const file = `/texts/${language}-${createHash('md5').update(script).digest('hex')}.js`
      fs.writeFileSync(path.join(site, file), script)
      return [language, file]
    }),
  )
}
