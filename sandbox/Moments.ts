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

/** A moment: a post by a role, which only its user sees. */
export interface Post {
  id: number
  /** Id of the story that is told; for dramas the name of the film. */
  story: string
  at: number
  level: Level
  drama?: 'wide' | 'upright'
  /** Length of the film, if the user chose one. */
  seconds?: number
  /**
   * Set if the user ordered a picture or film: with the role's outfit, and the user's portrait if they are on it, too.
   */
  ordered?: { portrait?: string; outfit: number }
  /** True for moments that can't be upgraded or made again. */
  isTemplate?: boolean
  /** How often the pictures were made again. */
  takes?: number
  /** True once the user has requested the role's thoughts, which are then ready at the next request. */
  isThoughtOver?: boolean
  work?: Work
}

interface Work {
  kind: 'upgrade' | 'redo'
  level: Level
  /** Length of a film. */
  seconds?: number
  until: number
  paid: Payment
  fails: boolean
}

export interface Payment {
  diamonds?: number
  pictures?: number
  seconds?: number
}

interface RedoResult {
  post: number
  success: boolean
  at: number
}

/** A user's moments with one role, and their settings. */
interface Posting {
  /** Newest first. */
  posts: Post[]
  /** Level of new posts: 1 text, 2 pictures, 3 film. */
  type: Level
  /** Posts regularly, even without conversations. */
  isDynamic: boolean
  dynamicUntil?: number
  /** Turns notifications off. */
  isQuiet?: boolean
  redos: RedoResult[]
}

/** A user's moments, and what remains of their prepaid pictures and seconds of film. */
export interface MomentsOf {
  roles: Record<number, Posting>
  pictures: number
  seconds: number
}

/** Prepaid pictures and seconds before the first purchase. */
const FREE = { pictures: 0, seconds: 0 }

/** Ages of the posts that a new timeline starts with. */
const FIRST_AGES = [0.5, 4, 9, 22, 30, 49, 54, 75, 98, 120, 170, 210].map(hours => hours * HOUR)
/** A role posts this long after a conversation, unless its last post is newer than `BETWEEN_TALKS`. */
const AFTER_A_TALK = MINUTE
const BETWEEN_TALKS = 10 * MINUTE
const DYNAMIC_EVERY = 3 * HOUR
const MAKING_TAKES = 20 * SECOND
/** From this number of rounds on, a new timeline contains dramas. */
const ROUNDS_OF_FRIENDS = 60

const remark: Record<Work['kind'], Texts> = {
  upgrade: { en: 'A moment', zh: '生成朋友圈' },
  redo: { en: 'A moment, made anew', zh: '重做朋友圈' },
}

/** Moments: posts that roles write regularly, after a conversation, or on order. */
export class Moments {
  readonly #records: Records
  readonly #pace: () => number
  /** Lets the next ordered picture or film fail. */
  failsNext = false

  constructor(records: Records, pace: () => number) {
    this.#records = records
    this.#pace = pace
  }

  life = ({ folder }: Role): Life | undefined => LIVES[folder]

  /** Returns the stories that the role can post. */
  stories = (role: Role) => this.life(role)?.stories ?? EVERYBODYS

  packs(person: Person): MomentsOf {
    person.moments ??= { roles: {}, ...FREE }
    return person.moments
  }

  /** Returns the moments after finishing due orders and adding due posts. */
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

  /** Adds a post with the story that was told least recently. */
  post(person: Person, role: Role, at = Date.now(), level?: Level): Post {
    const { posts, type } = this.packs(person).roles[role.id] ?? this.posting(person, role)
    const toldAt = (id: string) => posts.find(({ story }) => story === id)?.at ?? 0
    const story = this.stories(role).toSorted((one, other) => toldAt(one.id) - toldAt(other.id))[0]!
    const post: Post = { id: this.#records.nextId(), story: story.id, at, level: level ?? type }
    // Without drawings there is only the role's portrait, and nothing can be ordered.
    if (!this.life(role)) Object.assign(post, { level: Math.min(post.level, 2), isTemplate: true })
    posts.unshift(post)
    return post
  }

  /** Takes the payment and starts to make pictures or a film, which takes a while and may fail. */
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
    // Ids are assigned below, from the oldest post to the newest: the unread count compares them.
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
    // The app makes dramas from the conversation, so they need a long one.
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

  /** Returns the index of the outfit that the role wears now. */
  #outfit(person: Person, role: Role): number {
    const scene = role.scenes.find(({ id }) => id === person.scenes[role.id]?.id) ?? role.scenes[0]!
    return role.outfits.findIndex(({ id }) => id === scene.outfit)
  }

  /** Returns the least recently shown film of the role in this outfit; empty if there is none. */
  #likeness(role: Role, { posts }: Posting, outfit: number): string {
    const life = this.life(role)
    const shownAt = (story: string) => posts.find(post => post.ordered && post.story === story)?.at ?? 0
    const films = life ? likenesses(life, outfit) : []
    return films.toSorted((one, other) => shownAt(one.id) - shownAt(other.id))[0]?.id ?? ''
  }

  /** Adds finished selfies and dramas, which are ordered outside the moments. */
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
      // With the user's portrait the film is made for this post; there is no ready one.
      const story = portrait ? '' : this.#likeness(role, posting, outfit)
      posting.posts.unshift({ id, at, story, drama, level: 3, seconds, ordered: { portrait, outfit } })
    }
    person.orders = person.orders.filter(order => !isDone(order))
    posting.posts.sort((one, other) => other.at - one.at)
  }
}
