import { simplified } from './characters'
import type { Line, Texts } from './types'

type Corner = number[]
/** Polygons by part, with coordinates from 0 to 1; measured by `studio/regions.ts`. */
type Regions = Record<string, Corner[][]>

interface Touch {
  /** The message that the touch sends in the user's name. */
  says: Texts
  gesture: Record<string, unknown>
  /** Names of clips: the usual reaction, and a rarer one. */
  clip: string
  other?: string
  /** Needs a higher level of affection. */
  isClose?: boolean
  /** The part doesn't move under the finger. */
  isHard?: boolean
}

type Said = [en: string, zh: string, es: string, ja: string, ko: string]
const said = (...[en, zh, es, ja, ko]: Said): Texts => ({ en, zh, es, ja, ko })

const tapped = (...says: Said): Touch => ({
  says: said(...says),
  gesture: { kind: 'poke', count: 1, gapMs: 400 },
  clip: 'surprised',
  other: 'happy',
})
const lifted = (...says: Said): Touch => ({
  says: said(...says),
  gesture: { kind: 'lift', distance: 0.05 },
  clip: 'curious',
  other: 'surprised',
})
const caressed = (...says: Said): Touch => ({
  says: said(...says),
  gesture: { kind: 'rub', durationMs: 600 },
  clip: 'happy',
  other: 'shy',
  isClose: true,
})

/** All parts that can be touched, with their gestures and reactions. */
const TOUCHES = {
  head: {
    says: {
      en: 'I stroke your head.',
      zh: '摸摸你的头。',
      es: 'Te acaricio la cabeza.',
      ja: '頭をなでる。',
      ko: '머리를 쓰다듬는다.',
    },
    gesture: { kind: 'rub', durationMs: 500 },
    clip: 'petted',
    other: 'shy',
  },
  cheeks: {
    says: {
      en: 'I poke your cheek.',
      zh: '戳戳你的脸。',
      es: 'Te doy un toquecito en la mejilla.',
      ja: 'ほっぺをつつく。',
      ko: '볼을 콕 찌른다.',
    },
    gesture: { kind: 'poke', count: 1, gapMs: 400 },
    clip: 'shy',
    other: 'happy',
  },
  light: {
    says: {
      en: 'I touch your light.',
      zh: '碰碰你的光。',
      es: 'Toco tu luz.',
      ja: 'あなたの灯りに触れる。',
      ko: '네 불빛에 손을 댄다.',
    },
    gesture: { kind: 'poke', count: 1, gapMs: 400 },
    clip: 'shining',
    isHard: true,
  },
  ears: tapped('I tap your ear.', '点点你的耳朵。', 'Te toco la oreja.', '耳をつつく。', '귀를 톡 건드린다.'),
  tufts: tapped(
    'I tap your feather ears.',
    '点点你的羽毛耳朵。',
    'Te toco los penachos de plumas.',
    '羽の耳をとんとんとつつく。',
    '깃털 귀를 톡톡 건드린다.',
  ),
  frills: tapped(
    'I tickle your frills.',
    '挠挠你耳边的小鳍。',
    'Te hago cosquillas en las aletitas.',
    '耳元のひれをくすぐる。',
    '귓가의 작은 지느러미를 간질인다.',
  ),
  leaves: tapped(
    'I tap your leaves.',
    '点点你的小叶子。',
    'Te toco las hojitas.',
    '小さな葉っぱをとんとんとつつく。',
    '작은 잎을 톡톡 건드린다.',
  ),
  knots: tapped(
    'I tap your hair knots.',
    '点点你的小发髻。',
    'Te toco los moñitos.',
    'おだんご髪をとんとんとつつく。',
    '동그란 머리를 톡톡 건드린다.',
  ),
  sleeve: lifted(
    'I lift your sleeve. What is in there?',
    '掀开你的袖子，里面有什么？',
    'Te levanto la manga. ¿Qué hay ahí?',
    '袖をめくる。中には何があるの？',
    '소매를 들춰 본다. 안에 뭐가 있어?',
  ),
  apron: lifted(
    'I lift your apron. What is under it?',
    '掀开你的围裙，下面有什么？',
    'Te levanto el delantal. ¿Qué hay debajo?',
    'エプロンをめくる。下には何があるの？',
    '앞치마를 들춰 본다. 밑에 뭐가 있어?',
  ),
  tail: caressed(
    'I stroke your tail.',
    '摸摸你的尾巴。',
    'Te acaricio la cola.',
    'しっぽをなでる。',
    '꼬리를 쓰다듬는다.',
  ),
  wing: caressed(
    'I smooth your feathers.',
    '理理你的羽毛。',
    'Te aliso las plumas.',
    '羽を整える。',
    '깃털을 매만진다.',
  ),
  hair: caressed(
    'I stroke your long hair.',
    '摸摸你的长发。',
    'Te acaricio el pelo largo.',
    '長い髪をなでる。',
    '긴 머리를 쓰다듬는다.',
  ),
  scarf: caressed(
    'I straighten your scarf.',
    '帮你理理领巾。',
    'Te coloco bien el pañuelo.',
    'スカーフを直す。',
    '스카프를 바로잡아 준다.',
  ),
  nose: tapped(
    'I tap your nose.',
    '点点你的鼻子。',
    'Te toco la nariz.',
    '鼻をちょんとつつく。',
    '코를 톡 건드린다.',
  ),
  beak: tapped(
    'I tap your beak.',
    '点点你的喙。',
    'Te toco el pico.',
    'くちばしをちょんとつつく。',
    '부리를 톡 건드린다.',
  ),
  screen: tapped(
    'I tap your face.',
    '点点你的脸。',
    'Te toco la cara.',
    '顔をちょんとつつく。',
    '얼굴을 톡 건드린다.',
  ),
  belly: tapped(
    'I poke your belly.',
    '戳戳你的肚子。',
    'Te toco la barriga.',
    'おなかをつつく。',
    '배를 콕 찌른다.',
  ),
  eyes: {
    ...tapped(
      'I look into your eyes.',
      '看着你的眼睛。',
      'Te miro a los ojos.',
      '目をのぞきこむ。',
      '눈을 들여다본다.',
    ),
    clip: 'shy',
  },
  hand: {
    ...tapped('I take your hand.', '牵起你的手。', 'Te tomo la mano.', '手をとる。', '손을 잡는다.'),
    clip: 'happy',
    other: 'shy',
  },
  // The rest of the figure: the role looks at the user.
  figure: {
    ...tapped('I touch you.', '碰碰你。', 'Te toco.', 'そっと触れる。', '살짝 건드린다.'),
    clip: 'curious',
  },
} satisfies Record<string, Touch>
type Part = keyof typeof TOUCHES

export type TouchTopic = `touched ${Part}`

const topicOf = (part: string) => `touched ${part}` as TouchTopic
export const TOUCH_TOPICS = Object.keys(TOUCHES).map(topicOf)

/** Returns the topic of a touch by its message; undefined for other messages. */
export function touchTopic(said: string): TouchTopic | undefined {
  const written = [said.trim(), simplified(said).trim()]
  const touch = Object.entries(TOUCHES).find(([, { says }]) =>
    Object.values(says).some(text => written.includes(text)),
  )
  return touch && topicOf(touch[0])
}

/** True for answers to touches: they come without a pause. */
export const answersTouch = ({ to }: Line) => to.some(topic => TOUCH_TOPICS.includes(topic as TouchTopic))

/** Returns the answers to touches as rows for `lines`. */
export const touched = (answers: Partial<Record<Part, [en: string, zh: string][]>>) =>
  Object.entries(answers).flatMap(([part, texts]) =>
    texts.map(([en, zh], index) => [`touch-${part}-${index + 1}`, topicOf(part), 'calm', en, zh] as const),
  )

/** Returns an outfit's interaction pack; `fileOf` returns the file of a clip by its name. */
function pack(fileOf: (clip: string) => string, places: Regions): Record<string, unknown> {
  const clip = (name: string) => ({ videoUrl: fileOf(name), sideMaskUrl: fileOf(name) })
  const slot = (part: Part, regions: Corner[][]) => {
    const { says, gesture, clip: usual, other, isClose, isHard }: Touch = TOUCHES[part]
    return {
      id: part,
      ...clip(usual),
      ...(other && {
        variants: [{ id: other, ...clip(other) }],
        variantPolicy: { chanceSteps: [0.2, 0.5, 1] },
      }),
      userUtterance: says,
      regions,
      gesture,
      ...(isHard ? { fixed: true } : { travel: 2 }),
      ...(isClose && { minLikingLevel: 2 }),
    }
  }
  const slots = Object.entries(places).map(([part, regions]) => slot(part as Part, regions))
  // Parts that need a higher level of affection need it for simple taps, too.
  const taps = slots
    .filter(({ minLikingLevel }) => minLikingLevel)
    .map(({ id, regions }) => ({ ...slot('figure', regions), id: `${id}-tap`, minLikingLevel: 2 }))
  return { version: 1, enabled: true, slots: [...slots, ...taps] }
}

export const touches = (folder: string, look: 1 | 2, outfits: Regions[]) =>
  pack(clip => `${folder}/outfit-${look}/${clip}.mp4`, outfits[look - 1]!)

/** Approximate regions for any figure that stands in the centre. */
const ANYBODY: Regions = {
  head: [
    [
      [0.4, 0.26],
      [0.6, 0.26],
      [0.67, 0.42],
      [0.6, 0.58],
      [0.4, 0.58],
      [0.33, 0.42],
    ],
  ],
  figure: [
    [
      [0.3, 0.2],
      [0.7, 0.2],
      [0.74, 1],
      [0.26, 1],
    ],
  ],
}

/** Returns the interaction pack for roles whose parts weren't measured. */
export const touchesOfAnybody = (fileOf: (clip: string) => string) => pack(fileOf, ANYBODY)
