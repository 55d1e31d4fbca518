import { HOUR } from '../src/core/time'
import type { Person } from './Records'
import type { Viewpoint } from './Viewpoint'
import { nextLine, REMEMBERED } from './world/Conversation'
import type { Role } from './world/types'

/** Time between two invented rounds. */
const APART = 6 * HOUR

const OPENINGS = [
  { en: 'Good evening', zh: '晚上好', es: 'Buenas noches', ja: 'こんばんは', ko: '안녕' },
  {
    en: 'What are you doing?',
    zh: '你在做什么？',
    es: '¿Qué haces?',
    ja: '何してるの？',
    ko: '뭐 하고 있어?',
  },
  {
    en: 'It was a long day',
    zh: '今天好累',
    es: 'Ha sido un día largo',
    ja: '今日は疲れた',
    ko: '오늘 힘들었어',
  },
  {
    en: 'Tell me a story',
    zh: '给我讲个故事',
    es: 'Cuéntame un cuento',
    ja: 'お話を聞かせて',
    ko: '이야기 하나 해 줘',
  },
  {
    en: 'I had good news today',
    zh: '今天有好消息',
    es: 'Hoy tuve buenas noticias',
    ja: '今日はいい知らせがあったよ',
    ko: '오늘 좋은 소식이 있었어',
  },
  {
    en: 'Do you remember me?',
    zh: '你还记得我吗？',
    es: '¿Te acuerdas de mí?',
    ja: '私のこと、覚えてる？',
    ko: '나 기억해?',
  },
]

/** Adds invented rounds to the history, all older than the first real one. */
export function giveCommonPast(person: Person, role: Role, view: Viewpoint, rounds: number): void {
  const first = Math.min(Date.now(), ...person.rounds.map(({ at }) => at)) - APART * rounds
  let recent: string[] = []
  let said = ''
  const past = Array.from({ length: rounds }, (_, index) => {
    said ||= view.read(OPENINGS[index % OPENINGS.length]!)
    const line = nextLine(role, { text: said }, recent)
    recent = [...recent, line.id].slice(-REMEMBERED)
    const round = {
      id: crypto.randomUUID(),
      role: role.id,
      at: first + index * APART,
      said,
      answered: view.join(view.sentences(line)),
      line: line.id,
    }
    const reply = line.replies?.[index % line.replies.length]
    said = reply ? view.read(reply) : ''
    return round
  })
  person.rounds = [...past, ...person.rounds]
}
