import { DAY, HOUR, MINUTE, SECOND } from '../src/core/time'
import { credit, debit } from './Ledger'
import type { Person, Records } from './Records'
import { roundsWith } from './Ties'
import { EVERYBODYS } from './world/moments/everybody'
import { LIVES } from './world/moments/lives'
import { likenesses } from './world/moments/ordered'
import { type Life, TOLD_AT_FIRST } from './world/moments/types'
import type { Role, Texts } from './world/types'

type Level = 1 | 2 | 3

/** Something that a role posted for somebody. */
export interface Post {
  id: number
  /** Of the role's stories; of a drama the name of its film. */
  story: string
  at: number
  level: Level
  drama?: 'wide' | 'upright'
  /** How long its film lasts, where that was chosen. */
  seconds?: number
  /** Somebody wanted to see the role in this outfit, or themselves beside it. */
  ordered?: { portrait?: string; outfit: number }
  /** The server's own: it stays as it is. */
  isTemplate?: boolean
  /** So often its pictures were made anew. */
  takes?: number
  /** Somebody has asked what the role thought. */
  isThoughtOver?: boolean
  work?: Work
}

interface Work {
  kind: 'upgrade' | 'redo'
  level: Level
  /** Of a film. */
  seconds?: number
  until: number
  paid: Payment
  fails: boolean
}

interface Payment {
  diamonds?: number
  pictures?: number
  seconds?: number
}

interface RedoResult {
  post: number
  success: boolean
  at: number
}

/** How a role posts for somebody. */
interface Posting {
  /** The newest first. */
  posts: Post[]
  /** What new ones are made of. */
  type: Level
  /** It posts by itself, whether people talk or not. */
  isDynamic: boolean
  dynamicUntil?: number
  /** Its moments aren't announced. */
  isQuiet?: boolean
  redos: RedoResult[]
}

/** Somebody's moments, and what is left of their packs. */
export interface MomentsOf {
  roles: Record<number, Posting>
  pictures: number
  seconds: number
}

/** What somebody has before buying anything. */
const FREE = { pictures: 0, seconds: 0 }

/** How old the moments are that somebody finds at first, the newest first. */
const FIRST_AGES = [0.5, 4, 9, 22, 30, 49, 54, 75, 98, 120, 170, 210].map(hours => hours * HOUR)
/** A role posts so long after a talk, and not more often than that. */
const AFTER_A_TALK = MINUTE
const BETWEEN_TALKS = 10 * MINUTE
const DYNAMIC_EVERY = 3 * HOUR
const MAKING_TAKES = 20 * SECOND
/** Who has talked so often has had dramas made before. */
const ROUNDS_OF_FRIENDS = 60

const remark: Record<Work['kind'], Texts> = {
  upgrade: { en: 'A moment', zh: '生成朋友圈' },
  redo: { en: 'A moment, made anew', zh: '重做朋友圈' },
}

/** What roles post: on their own, after a talk, and when somebody orders more. */
export class Moments {
  readonly #records: Records
  readonly #pace: () => number
  /** The next picture or film comes to nothing. */
  failsNext = false

  constructor(records: Records, pace: () => number) {
    this.#records = records
    this.#pace = pace
  }

  life = ({ folder }: Role): Life | undefined => LIVES[folder]

  /** What a role tells of. */
  stories = (role: Role) => this.life(role)?.stories ?? EVERYBODYS

  packs(person: Person): MomentsOf {
    person.moments ??= { roles: {}, ...FREE }
    return person.moments
  }

  /** As it is by now: what was being made is ready, and the role has told more. */
  posting(person: Person, role: Role): Posting {
    const { roles } = this.packs(person)
    roles[role.id] ??= this.#begin(person, role)
    const posting = roles[role.id]!
    for (const post of posting.posts) this.#finish(person, role, posting, post)
    this.#collect(person, role, posting)
    if (posting.dynamicUntil !== undefined && posting.dynamicUntil < Date.now()) posting.isDynamic = false
    const spoken = person.rounds.findLast(round => round.role === role.id)?.at ?? 0
    const newest = posting.posts[0]?.at ?? 0
    const next = posting.isDynamic ? newest + DYNAMIC_EVERY : Number.POSITIVE_INFINITY
    const isDue = spoken > newest + BETWEEN_TALKS && Date.now() > spoken + AFTER_A_TALK
    if (isDue || Date.now() > next) this.post(person, role, isDue ? spoken + AFTER_A_TALK : Date.now())
    return posting
  }

  /** The role tells something more: what it hasn't told for the longest time. */
  post(person: Person, role: Role, at = Date.now(), level?: Level): Post {
    const { posts, type } = this.packs(person).roles[role.id] ?? this.posting(person, role)
    const toldAt = (id: string) => posts.find(({ story }) => story === id)?.at ?? 0
    const story = this.stories(role).toSorted((one, other) => toldAt(one.id) - toldAt(other.id))[0]!
    const post: Post = { id: this.#records.nextId(), story: story.id, at, level: level ?? type }
    // Nobody has drawn anything for it: there is the role's portrait, and no more can be ordered.
    if (!this.life(role)) Object.assign(post, { level: Math.min(post.level, 2), isTemplate: true })
    posts.unshift(post)
    return post
  }

  /** Begins to make pictures or a film; it takes a while, and may fail. */
  order(person: Person, post: Post, kind: Work['kind'], level: Level, paid: Payment, filmSeconds?: number) {
    const { diamonds = 0, pictures = 0, seconds = 0 } = paid
    debit(person, diamonds, remark[kind])
    const packs = this.packs(person)
    packs.pictures -= pictures
    packs.seconds -= seconds
    const until = Date.now() + MAKING_TAKES * this.#pace()
    post.work = { kind, level, seconds: filmSeconds, until, paid, fails: this.failsNext }
    this.failsNext = false
  }

  #begin(person: Person, role: Role): Posting {
    const posts: Post[] = []
    const { stories = [] } = this.life(role) ?? {}
    // The oldest gets the smallest id.
    const first = stories.slice(0, TOLD_AT_FIRST).map((story, index) => ({
      story: story.id,
      level: story.level,
      at: Date.now() - FIRST_AGES[index]!,
      isTemplate: index === TOLD_AT_FIRST - 1 || undefined,
    }))
    const drama = (drama: 'wide' | 'upright', age: number) => ({
      story: `drama-${drama}`,
      drama,
      level: 3 as const,
      at: Date.now() - age,
    })
    // Dramas are made of what two have talked about.
    const isOld = roundsWith(person, role) >= ROUNDS_OF_FRIENDS
    const dramas = isOld ? [drama('wide', 25 * HOUR), drama('upright', 5 * DAY - HOUR)] : []
    const all = first.length ? [...first, ...dramas] : []
    for (const post of all.sort((one, other) => one.at - other.at))
      posts.unshift({ id: this.#records.nextId(), ...post })
    return { posts, type: 1, isDynamic: false, redos: [] }
  }

  #finish(person: Person, role: Role, posting: Posting, post: Post) {
    const { work } = post
    if (!work || work.until > Date.now()) return
    delete post.work
    if (work.kind === 'redo')
      posting.redos = [
        { post: post.id, success: !work.fails, at: work.until },
        ...posting.redos.filter(redo => redo.post !== post.id),
      ]
    if (!work.fails) {
      post.level = work.level
      if (work.level === 3) post.seconds = work.seconds
      if (work.kind === 'redo' && post.story && post.ordered)
        post.story = this.#likeness(role, posting, this.#outfit(person, role))
      else if (work.kind === 'redo') post.takes = (post.takes ?? 0) + 1
      return
    }
    const { diamonds = 0, pictures = 0, seconds = 0 } = work.paid
    credit(person, diamonds, { en: 'Refund for a moment', zh: '朋友圈生成失败退款' })
    const packs = this.packs(person)
    packs.pictures += pictures
    packs.seconds += seconds
  }

  /** What the role wears now, by its place in the wardrobe. */
  #outfit(person: Person, role: Role): number {
    const scene = role.scenes.find(({ id }) => id === person.scenes[role.id]?.id) ?? role.scenes[0]!
    return role.outfits.findIndex(({ id }) => id === scene.outfit)
  }

  /** The role in this outfit, on the film that was shown least lately. Empty when there is none. */
  #likeness(role: Role, { posts }: Posting, outfit: number): string {
    const life = this.life(role)
    const shownAt = (story: string) => posts.find(post => post.ordered && post.story === story)?.at ?? 0
    const films = life ? likenesses(life, outfit) : []
    return films.toSorted((one, other) => shownAt(one.id) - shownAt(other.id))[0]?.id ?? ''
  }

  /** Selfies and dramas that were ordered elsewhere arrive here. */
  #collect(person: Person, role: Role, posting: Posting) {
    const isDone = (order: Person['orders'][number]) => order.role === role.id && order.until <= Date.now()
    for (const { kind, until: at, isWide, portrait, seconds } of person.orders.filter(isDone)) {
      const id = this.#records.nextId()
      const drama = kind === 'drama' ? (isWide ? 'wide' : 'upright') : undefined
      if (drama && !portrait) {
        posting.posts.unshift({ id, at, story: `drama-${drama}`, drama, level: 3, seconds })
        continue
      }
      const outfit = this.#outfit(person, role)
      // With somebody beside the role it is filmed for them alone.
      const story = portrait ? '' : this.#likeness(role, posting, outfit)
      posting.posts.unshift({ id, at, story, drama, level: 3, seconds, ordered: { portrait, outfit } })
    }
    person.orders = person.orders.filter(order => !isDone(order))
    posting.posts.sort((one, other) => other.at - one.at)
  }
}
