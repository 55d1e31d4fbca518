import type { Intent, Line, Texts } from './types'

const DAY_WAS: Texts[] = [
  { en: 'I had a good day.', zh: '今天过得不错。' },
  { en: 'It was a long day.', zh: '今天好长啊。' },
  { en: 'Tell me something first.', zh: '你先给我讲点什么吧。' },
]
const MORE_FUN: Texts[] = [
  { en: 'Haha, another one!', zh: '哈哈，再讲一个！' },
  { en: 'Let’s play a game.', zh: '我们玩个游戏吧。' },
  { en: 'You are funny.', zh: '你真可爱。' },
]
const GOOD_NIGHT: Texts[] = [
  { en: 'Good night.', zh: '晚安。' },
  { en: 'One more story?', zh: '再讲一个故事？' },
  { en: 'I can’t sleep.', zh: '我睡不着。' },
]

const ASKED_BACK: Texts[] = [
  { en: 'Me too.', zh: '我也是。' },
  { en: 'Not really.', zh: '我倒没有。' },
  { en: 'Tell me more about you.', zh: '多说说你自己吧。' },
]

/** What people answer to a line, by what the line was about. */
const ANSWERS: Partial<Record<Intent, Texts[]>> = {
  hello: [
    { en: 'How are you?', zh: '你好吗？' },
    { en: 'What are you doing?', zh: '你在做什么？' },
    { en: 'Tell me a story.', zh: '讲个故事吧。' },
  ],
  how: DAY_WAS,
  who: [
    { en: 'Nice to meet you.', zh: '认识你真好。' },
    { en: 'Are you real?', zh: '你是真的吗？' },
    { en: 'What are you doing?', zh: '你在做什么？' },
  ],
  sad: [
    { en: 'Thank you for listening.', zh: '谢谢你听我说。' },
    { en: 'I feel lonely.', zh: '我觉得很孤单。' },
    { en: 'Make me laugh.', zh: '逗我笑一笑吧。' },
  ],
  danger: [
    { en: 'I will call somebody.', zh: '我会给人打电话的。' },
    { en: 'Stay with me a little.', zh: '陪我一会儿。' },
    { en: 'Thank you for listening.', zh: '谢谢你听我说。' },
  ],
  tired: GOOD_NIGHT,
  bye: GOOD_NIGHT,
  sleep: GOOD_NIGHT,
  like: ASKED_BACK,
  ever: ASKED_BACK,
  have: ASKED_BACK,
  habit: ASKED_BACK,
  courage: [
    { en: 'Thank you!', zh: '谢谢你！' },
    { en: 'I am still nervous.', zh: '我还是很紧张。' },
    { en: 'You are sweet.', zh: '你真温柔。' },
  ],
  story: MORE_FUN,
  joke: MORE_FUN,
  game: MORE_FUN,
  insult: [
    { en: 'I am sorry.', zh: '对不起。' },
    { en: 'It was a bad day.', zh: '今天糟糕透了。' },
    { en: 'I like you, really.', zh: '其实我喜欢你。' },
  ],
  question: DAY_WAS,
}

const ALWAYS: Texts[] = [
  { en: 'Tell me more about that.', zh: '再多说一点吧。' },
  { en: 'And what would you do?', zh: '换作是你会怎么做？' },
  { en: 'That made me smile.', zh: '听你这么说，我笑了。' },
]
const COUNT = 3

/** What somebody could answer to the role's last line. */
export function suggestions(last?: Line): Texts[] {
  const usual = last?.to.map(topic => ANSWERS[topic as Intent]).find(Boolean) ?? ALWAYS
  return [...(last?.replies ?? []), ...usual].slice(0, COUNT)
}
