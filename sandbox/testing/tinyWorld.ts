import path from 'node:path'
import type { Line, Role, Scene, Texts, World } from '../world/types'

const both = (en: string, zh: string): Texts => ({ en, zh })

const scene = (id: string, en: string, zh: string): Scene => ({
  id,
  outfit: 11,
  shortDesc: both(en, zh),
  description: both('The night is quiet.', '夜很静。'),
  data: {
    backgroundDetail: { background: 'night.jpg' },
    cgDetails: [],
    dialog: {
      animationGroups: [
        {
          emoji: 'cal',
          animations: [{ anim: 'calm.mp4' }, { anim: 'special.mp4', tags: { specialCalmFlag: true } }],
        },
        { emoji: 'happy', animations: [{ anim: 'happy.mp4' }] },
      ],
    },
  },
})

const line = (id: string, to: string, en: string, zh: string, more: Partial<Line> = {}): Line => ({
  id,
  to: to.split(' '),
  text: { en: en.split('|'), zh: zh.split('|') },
  ...more,
})

const lines: Line[] = [
  line(
    'hello',
    'hello who',
    'Hello, I am the little lantern.|How was your day?',
    '你好，我是小灯笼。|今天过得怎么样？',
    {
      expression: 'happy',
      replies: [both('Long, but it got better.', '有点累，不过好多了。')],
    },
  ),
  line(
    'story',
    'bored moths',
    '(Flickers)|Once there was a moth that loved the moon.',
    '（灯火摇曳）|从前有一只爱上月亮的飞蛾。',
  ),
  line('comfort', 'sad tired', 'Sit with me. I will burn a little longer.', '坐到我身边吧，我再亮一会儿。'),
  line('joy', 'happy praise', 'You make me glow!', '你让我亮了起来！', { expression: 'happy' }),
  line('photo', 'photo', 'So that is what you see by day.', '原来白天是这个样子。'),
  line('garden', 'walk', 'Let us go out to the garden.', '我们去花园走走吧。', { scene: 'garden' }),
  line('bye', 'bye', 'Good night. I will keep the light on.', '晚安，灯一直亮着。'),
  line('ask', 'question', 'I only know what the light falls on.', '我只知道光照得到的地方。'),
  ...['wind', 'rain', 'stairs', 'glass', 'shadow', 'paper', 'wick'].map(id =>
    line(id, 'any', `I was thinking about the ${id}.`, `我在想“${id}”。`),
  ),
]

const role = (id: number, name: Texts, more: Partial<Role> = {}): Role => ({
  id,
  characterNo: `C${id}`,
  folder: 'lantern',
  name,
  persona: both('A paper lantern that watches over the stairs.', '一盏守着楼梯的纸灯笼。'),
  shortDesc: both('Shines, and listens', '发着光，听你说'),
  gender: 'female',
  age: '100',
  category: both('Things', '物件'),
  color: '#FFBE5A',
  pictures: { avatar: 'figure.png', portrait: 'figure.png', cutout: 'figure.png' },
  outfits: [{ id: 11, name: both('Paper', '纸'), cutout: 'figure.png' }],
  scenes: [
    scene('stairs', 'Hangs by the stairs', '挂在楼梯旁'),
    scene('garden', 'Out in the garden', '在花园里'),
  ],
  interests: [
    { topic: 'moths', words: { en: 'moth*|moon', zh: '飞蛾|月亮' } },
    { topic: 'walk', words: { en: 'walk|garden', zh: '散步|花园' } },
  ],
  lines,
  photos: [{ blurred: 'night.jpg', clear: 'figure.png', price: 20 }],
  ...more,
})

/** A small world for tests: a free role, one whose trial has ended, and a locked one. */
export const tinyWorld: World = {
  media: path.join(import.meta.dirname, 'media'),
  roles: [
    role(101, both('Lantern', '小灯笼')),
    role(102, both('Old lantern', '旧灯笼'), { expired: true }),
    role(103, both('Far lantern', '远灯笼'), { locked: true }),
  ],
}
