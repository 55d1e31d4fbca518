import { DAY } from '../../src/core/time'
import { LanguageKey } from '../../src/i18n/texts/languages'
import type { Payment, Post } from '../Moments'
import { prices } from '../prices'
import { filmOf, lasting } from '../works/film/Darkroom'
import { traditional } from '../world/characters'
import { ORDERED } from '../world/moments/ordered'
import type { Story, Told } from '../world/moments/types'
import type { Role, Texts } from '../world/types'
import { badRequest, type Call, fromReplica, gone, type Routes } from './Call'

/** Offset between a post's id and its library id, so that mixing them up fails. */
export const LIBRARY = 700_000_000
const SECONDS = [5, 10, 15, 20, 25, 30]
/** Time between two diary entries. */
const DIARY_EVERY = 3 * DAY

/** Returns the text in the phone's language. */
function read({ view }: Call, texts: Told): string {
  if (view.languageTag === LanguageKey.zhTW) return traditional(texts.zh)
  const language = view.languageTag?.slice(0, 2) ?? ''
  return language in texts ? texts[language as keyof Told] : texts.en
}

const postingOf = (call: Call, role = call.role()) => call.sandbox.moments.posting(call.user, role)

/** Returns the length of the role's films in seconds. */
export const secondsOf = (call: Call, role: Role) => call.user.videoSeconds[role.id] ?? 5
const filmPrice = (seconds: number) => (prices.moment.film * seconds) / 5

/** Returns what pictures or a film cost: prepaid pictures and seconds are used before diamonds. */
function costOf(call: Call, isFilm: boolean): Payment {
  const { pictures, seconds } = call.sandbox.moments.packs(call.user)
  if (!isFilm) return pictures ? { pictures: 1 } : { diamonds: prices.moment.picture }
  const length = secondsOf(call, call.role())
  return seconds >= length ? { seconds: length } : { diamonds: filmPrice(length) }
}

/** Returns the date in the phone's time zone. */
const dayOf = (call: Call, at: number) => {
  try {
    const timeZone = call.headers.get('timezone') || 'UTC'
    return new Intl.DateTimeFormat('en-CA', { timeZone }).format(at)
  } catch {
    return new Date(at).toISOString().slice(0, 10)
  }
}

/** Length of a drama in seconds, unless another one was ordered. */
const DRAMA_LASTS = 60

function itemsOf(call: Call, role: Role, post: Post) {
  const { story, drama, level, ordered, takes = 0, seconds } = post
  const at = (file: string) => call.sandbox.cast.address(file, call.view)
  const address = (file: string) => at(`${role.folder}/moments/${file}`)
  const still = (url: string) => ({ url, thumbnailUrl: url })
  const film = (name: string) => {
    const file = `${role.folder}/moments/${name}.mp4`
    return at(!seconds || (drama && seconds === DRAMA_LASTS) ? file : lasting(file, seconds))
  }
  if (drama && !ordered) return [{ ...still(address(`${story}.webp`)), videoUrl: film(story) }]
  if (level === 1) return []
  if (ordered && story) return [{ ...still(address(`${story}-1.webp`)), videoUrl: film(story) }]
  if (ordered) {
    const { portrait: guest, outfit } = ordered
    const order = { role: role.id, outfit, guest, drama, take: takes, seconds: seconds ?? 5 }
    return [{ ...still(at(filmOf(order, 'png'))), videoUrl: at(filmOf(order, 'mp4')) }]
  }
  const { stories } = call.sandbox.moments.life(role) ?? {}
  if (!stories) return [still(at(role.pictures.portrait))]
  const place = stories.findIndex(({ id }) => id === story)
  // Each redo takes the pictures of another story.
  const { id, pictures } = stories[(place + 5 * takes) % stories.length]!
  const shown = pictures.map((_, index) => ({
    url: address(`${id}-${index + 1}.webp`),
    thumbnailUrl: address(`${id}-${index + 1}-small.webp`),
    videoUrl: level === 3 ? film(id) : undefined,
  }))
  // A film has a single cover.
  return level === 3 ? shown.slice(0, 1) : shown
}

/** Returns a film's URL whose path stays the same after a redo: only the signature changes. */
function keepingName(film: string, id: number) {
  const { origin, pathname } = new URL(film)
  return `${origin}/films/${id}.mp4?sign=${encodeURIComponent(pathname)}`
}

/** Returns the URL of the film behind such a signed URL; undefined for other URLs. */
export function signedFilm({ pathname, searchParams, origin }: URL): URL | undefined {
  const film = pathname.startsWith('/films/') && searchParams.get('sign')
  return film ? new URL(film, origin) : undefined
}

/** Returns the post's text, the role's thoughts and the place. */
const wordsOf = (
  call: Call,
  role: Role,
  { ordered, story }: Post,
): Pick<Story, 'text' | 'thought' | 'place'> | undefined =>
  ordered
    ? ORDERED[ordered.portrait ? 'together' : 'alone']
    : call.sandbox.moments.stories(role).find(({ id }) => id === story)

function record(call: Call, role: Role, post: Post) {
  const { id, at, level, drama, isTemplate, work } = post
  const words = wordsOf(call, role, post)
  const time = new Date(at).toISOString()
  const items: { url: string; thumbnailUrl: string; videoUrl?: string }[] = itemsOf(call, role, post)
  const shared = {
    id,
    libraryId: LIBRARY + id,
    items: items.map(item => ({
      ...item,
      videoUrl: item.videoUrl && !drama ? keepingName(item.videoUrl, id) : item.videoUrl,
    })),
    createdTime: time,
    createdTimeFull: time,
    momentDate: dayOf(call, at),
  }
  if (drama)
    return {
      ...shared,
      momentType: 2,
      type: 2,
      moments: '',
      aspectRatio: drama === 'wide' ? 2 : 1,
      durationMin: (post.seconds ?? DRAMA_LASTS) / DRAMA_LASTS,
    }
  const { diamonds = 0 } = costOf(call, level > 1)
  return {
    ...shared,
    momentType: 1,
    type: isTemplate ? 1 : 2,
    moments: words && read(call, words.text),
    location: words?.place && read(call, words.place),
    materialTag: isTemplate ? 1 : 0,
    currentLevel: level,
    upgradeTargetLevel: level < 3 ? level + 1 : undefined,
    upgradeStatus: work?.kind === 'upgrade' ? 'PROCESSING' : '',
    upgradeCostDiamond: diamonds,
    // The app multiplies it by the chosen length, for which a pack may have too few seconds.
    upgradeBaseCostDiamond: level > 1 && diamonds ? prices.moment.film : undefined,
  }
}

/** Returns the page of posts after the one with the id `lastId`. */
function page(call: Call, hasPictures: boolean) {
  call.text('deviceSn')
  const role = call.role()
  const posts = postingOf(call, role).posts.filter(({ level }) => !hasPictures || level > 1)
  const last = call.optional('lastId')
  const from = last ? posts.findIndex(({ id }) => String(id) === last) + 1 : 0
  if (last && !from) return []
  return posts.slice(from, from + call.number('pageSize')).map(post => record(call, role, post))
}

function postOf(call: Call, field = 'libraryId') {
  const id = Number(call.id(field)) - LIBRARY
  const post = postingOf(call).posts.find(known => known.id === id)
  if (!post) throw gone('moment')
  return post
}

/** Returns the price of a redo. */
function redo(call: Call) {
  const { level } = postOf(call)
  if (level !== call.number('currentLevel')) throw badRequest('the moment has another level by now')
  const { pictures, seconds } = call.sandbox.moments.packs(call.user)
  const videoSeconds = secondsOf(call, call.role())
  const isFilm = level === 3
  return {
    currentLevel: level,
    diamondPrice: isFilm ? filmPrice(videoSeconds) : prices.moment.picture,
    coveredByPack: !costOf(call, isFilm).diamonds,
    videoSeconds: isFilm ? videoSeconds : undefined,
    packBalance: isFilm ? seconds : pictures,
    diamondBalance: call.user.diamonds,
  }
}

/** Requests about moments: timeline, orders, diary and settings. */
export const moments: Routes = {
  '/api/userRoleSchedule/timelineV2': fromReplica(call => ({ momentList: page(call, false) })),
  '/api/userRoleSchedule/timelineAlbum': fromReplica(call => page(call, true)),
  '/api/userRoleSchedule/timelineUnreadCount': fromReplica(call => {
    const last = Number(call.optional('lastId'))
    return { unreadCount: postingOf(call).posts.filter(({ id }) => id > last).length }
  }),
  '/api/userRoleSchedule/upgradeSchedule': call => {
    call.text('deviceSn')
    const post = postOf(call)
    const target = call.number('targetType')
    if (post.drama || post.isTemplate || post.work || target !== post.level + 1)
      throw badRequest('this moment can’t become that')
    const seconds = secondsOf(call, call.role())
    const cost = costOf(call, target === 3)
    call.sandbox.moments.order(call.user, post, 'upgrade', target as 2 | 3, cost, seconds)
  },
  '/api/userRoleSchedule/deleteMoment': call => {
    const post = postOf(call)
    if (call.number('momentType') !== (post.drama ? 2 : 1)) throw badRequest('momentType is another one')
    const posting = postingOf(call)
    posting.posts = posting.posts.filter(other => other !== post)
  },
  '/api/userRoleSchedule/redoMomentPrice': fromReplica(redo),
  '/api/userRoleSchedule/redoMoment': call => {
    const post = postOf(call)
    if (post.level === 1 || post.drama || post.isTemplate || post.work)
      throw badRequest('it can’t be made anew')
    const { videoSeconds } = redo(call)
    const cost = costOf(call, post.level === 3)
    call.sandbox.moments.order(call.user, post, 'redo', post.level, cost, videoSeconds)
    return true
  },
  '/api/userRoleSchedule/getRoleScheduleInfo': fromReplica(call => {
    const id = Number(call.id('id')) - LIBRARY
    for (const role of call.sandbox.cast.roles) {
      const post = call.sandbox.moments.packs(call.user).roles[role.id]?.posts.find(known => known.id === id)
      const words = post && wordsOf(call, role, post)
      // The first request starts the generation, so that the app has to poll.
      if (words && post.isThoughtOver) return { deepmindStatus: 'READY', fullDesc: read(call, words.thought) }
      if (words) {
        post.isThoughtOver = true
        return { deepmindStatus: 'GENERATING' }
      }
    }
    throw gone('moment')
  }),
  '/api/scc/infra/summary/page': fromReplica(call => {
    const role = call.role('roleNo')
    const diary = call.sandbox.moments.life(role)?.diary ?? []
    const size = call.number('pageSize')
    const from = (call.number('pageNum') - 1) * size
    const first = call.anybody.rounds.find(round => round.role === role.id)?.at ?? Date.now()
    // No entries from before the user's first conversation.
    const known = diary.slice(0, 1 + Math.floor((Date.now() - first) / DIARY_EVERY))
    const entries = known.map((text, index) => ({
      id: `${role.id}-${index}`,
      endTime: new Date(Date.now() - index * DIARY_EVERY).toISOString(),
      summaryOutput: read(call, text),
    }))
    return { total: known.length, resultList: entries.slice(from, from + size) }
  }),
  '/api/userRoleSchedule/pilotQualification': fromReplica(call => ({
    enabled: call.sandbox.moments.life(call.role()) !== undefined,
  })),
  '/api/userRoleSchedule/pilotNumericState': fromReplica(call => {
    const role = call.role()
    const life = call.sandbox.moments.life(role)
    if (!life) return { enabled: false }
    const now = Date.now()
    return {
      enabled: true,
      available: true,
      advancementEnabled: postingOf(call, role).isDynamic,
      version: Math.floor(now / 1000),
      asOf: now,
      metrics: life.facts.map(({ name, value, step = 0, unit, isEstimated }) => ({
        key: name.en,
        label: read(call, name),
        value: value + step * (new Date(now).getUTCDate() % 7),
        unit: read(call, unit),
        estimated: isEstimated === true,
      })),
    }
  }),
  '/api/userRoleSchedule/queryScheduleConfig': fromReplica(call => {
    const role = call.role()
    const prompt = (words: Texts) => ({ prompt: call.view.read(words) })
    const { picture, film } = prices.moment
    return {
      id: role.id,
      type: postingOf(call, role).type,
      videoSeconds: secondsOf(call, role),
      videoSecondsOptions: SECONDS.map(seconds => ({
        seconds,
        diamondCost: filmPrice(seconds),
      })),
      videoSecondsLeft: call.sandbox.moments.packs(call.user).seconds,
      typeDiamondCost: { image: prices.moment.picture, video: prices.moment.film },
      typeConfig: {
        text: prompt({ en: 'Free', zh: '免费生成文字版朋友圈', es: 'Gratis', ja: '無料', ko: '무료' }),
        image: prompt({
          en: `${picture} diamonds a picture, or a pack`,
          zh: `每张图片 ${picture} 钻石，或使用图片包`,
          es: `${picture} diamantes por imagen, o un paquete`,
          ja: `画像1枚につき${picture}ダイヤ、またはパック`,
          ko: `사진 한 장에 다이아 ${picture}개, 또는 패키지`,
        }),
        video: prompt({
          en: `${film} diamonds for 5 seconds, or a pack`,
          zh: `每 5 秒 ${film} 钻石，或使用视频包`,
          es: `${film} diamantes por 5 segundos, o un paquete`,
          ja: `5秒につき${film}ダイヤ、またはパック`,
          ko: `5초에 다이아 ${film}개, 또는 패키지`,
        }),
      },
    }
  }),
  '/api/userRoleSchedule/updateScheduleConfig': call => {
    const role = call.role()
    const type = call.number('type')
    if (![1, 2, 3].includes(type)) throw badRequest('type must be 1, 2 or 3')
    postingOf(call, role).type = type as 1 | 2 | 3
    if (call.body.videoSeconds === undefined) return
    if (!SECONDS.includes(call.number('videoSeconds'))) throw badRequest('videoSeconds isn’t offered')
    call.user.videoSeconds[role.id] = call.number('videoSeconds')
  },
  '/api/user/queryStoryCard': fromReplica(call => ({ enabled: postingOf(call).isDynamic ? 1 : 0 })),
  '/api/user/toggleStoryCard': call => {
    const posting = postingOf(call)
    const isOn = call.number('enable') === 1
    if (isOn && (posting.dynamicUntil ?? 0) < Date.now()) throw badRequest('the role lacks that prop')
    posting.isDynamic = isOn
  },
  // The feed loads its role from here.
  '/api/user/index': fromReplica(call => {
    call.device('toySn')
    return { roleList: call.sandbox.cast.homeRoles(call.user, call.view) }
  }),
  '/api/role/queryMomentPushSettings': fromReplica(call => ({
    momentPushSwitch: postingOf(call).isQuiet ? 0 : 1,
    userMomentPushSwitch: call.user.wantsMoments ? 1 : 0,
  })),
  '/api/role/updateMomentPushSettings': call => {
    postingOf(call).isQuiet = call.number('momentPushSwitch') === 0
    return { success: true }
  },
}

/** Returns the moments that are being made again, and the results of earlier redos. */
export function redoStatus(call: Call) {
  const { posts, redos } = postingOf(call)
  return {
    redoGeneratingLibraryIds: posts.flatMap(({ id, work }) => (work?.kind === 'redo' ? LIBRARY + id : [])),
    redoResults: redos.map(({ post, success, at }) => ({
      libraryId: LIBRARY + post,
      success,
      finishTime: at,
    })),
  }
}
