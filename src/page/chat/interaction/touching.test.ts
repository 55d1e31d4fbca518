import { runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { todayOf } from '../../../../sandbox/api/days'
import { dice, randomOf, stories } from '../../../../sandbox/testing/dice'
import { touchedHome, until } from '../../../../sandbox/testing/touchedHome'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { interactionHaptics } from '../../../native/haptics'
import { AudioManager } from '../../../native/media/audio'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import type { HomeRole } from '../frames'
import { grantedMicrophone } from '../testing/grantedMicrophone'
import { understanding } from '../testing/understanding'

type Home = Awaited<ReturnType<typeof touchedHome>>

test.each([
  ['ears', 'I tap your ear.'],
  ['head', 'I stroke your head.'],
  ['sleeve', 'I lift your sleeve. What is in there?'],
  ['light', 'I touch your light.'],
])(
  'who touches %s sees and hears at once what the role feels, and finds her calm again',
  async (part, words) => {
    const { enter, perform, isCalm, person, stages, chat } = await touchedHome()
    chat.composer.setInputText('a draft')
    await enter()
    await until(isCalm)
    await perform(part)
    await until(() => stages.includes('calm_restored'))
    await until(isCalm)
    expect(stages.slice(stages.indexOf('gesture_recognized'))).toEqual([
      'gesture_recognized',
      'native_accepted',
      'message_dispatch',
      'voice_ready',
      'reaction_presented',
      'voice_released',
      'playback_finished',
      'calm_restored',
    ])
    expect(person.rounds.map(({ said }) => said)).toEqual([words])
    expect(chat.composer.inputText).toBe('a draft')
  },
)

test('who chooses another model while touching does so in the composer, and can say the same again', async () => {
  const { enter, perform, isCalm, chat, sandbox, home, toasts } = await touchedHome()
  await enter()
  await until(isCalm)
  sandbox.trouble.nextReply({ unpaid: true })
  await perform('light')
  await until(() => chat.sharedAlert.isShown)
  chat.sharedAlert.shown?.onCancel?.()
  expect(chat.composer.showInputBar).toBe(true)
  expect([chat.gameplay.interactionActive, home.interaction.isSceneAvailable]).toEqual([false, false])
  expect([chat.turn.sendFailed, toasts]).toEqual([true, []])
})

test('a role that is touched on return to the app reacts to the end, though her outfit is loaded again', async () => {
  const { enter, perform, isCalm, stages, sandbox } = await touchedHome()
  await enter()
  await until(isCalm)
  sandbox.trouble.nextRequest('/api/character/getCharacterInfo', 'slow')
  appEvents.emit('APP_STATE_CHANGE', 'background')
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await until(isCalm)
  await perform('light')
  await until(() => stages.some(stage => /^playback/.test(stage)))
  expect(stages).toContain('playback_finished')
})

test('what only friends may touch says when it opens', async () => {
  const { enter, perform, isCalm, person, toasts } = await touchedHome()
  await enter()
  await until(isCalm)
  await perform('tail')
  expect([person.rounds, toasts]).toEqual([[], ['亲密度达到 2 级后解锁']])
})

test.each<[string, (home: Home) => void, ((home: Home) => void)?]>([
  [
    'her words are refused',
    ({ sandbox }) => sandbox.trouble.refuse('/api/scc/biz/chain/checkVisitorContentModeration', 500),
  ],
  ['she finds no words', ({ sandbox }) => sandbox.trouble.nextReply({ silent: true })],
  ['the message is denied', ({ sandbox }) => sandbox.trouble.nextReply({ state: 'denied' })],
  ['the connection breaks in the middle', ({ sandbox }) => sandbox.trouble.nextReply({ drop: true })],
  [
    'another clip has taken the place of her reaction',
    ({ clips }) => void new Scope().after(SECOND, () => clips.playUrl('calm.mp4')),
  ],
])('a role can be touched again after %s', async (_case, trouble) => {
  const home = await touchedHome()
  const { enter, perform, isCalm, clips, person, chat } = home
  await enter()
  await until(isCalm)
  trouble(home)
  await perform('light')
  await until(isCalm, 60_000)
  expect(chat.composer.inputText).toBe('')
  await perform('light')
  await until(() => clips.isReacting && chat.ongoingReply.roleSpeaking)
  expect(person.rounds.at(-1)!.said).toBe('I touch your light.')
})

test.each([
  [{ toast: 'No more messages today.' }, 'No more messages today.', false],
  [{ toast: '钻石余额不足' }, '钻石余额不足', true],
  [{ state: 'failed' } as const, '回复失败', true],
])('a touch that is refused (%j) says why, and the next hand needn’t wait', async (refusal, told, isKept) => {
  const { enter, perform, isCalm, sandbox, toasts, chat } = await touchedHome()
  await enter()
  await until(isCalm)
  sandbox.trouble.nextReply(refusal)
  await perform('light')
  await until(() => toasts.length > 0)
  await until(isCalm, 3 * SECOND)
  // Words spoken without diamonds can be sent again later, too.
  expect([toasts, chat.turn.sendFailed]).toEqual([[told], isKept])
})

test.each(['the server', 'the phone'])(
  'who says something and then touches the role is answered for what they said: %s understands',
  async who => {
    const microphone = grantedMicrophone()
    RemoteConfigCache.primeCache({ enableRemoteAsr: who === 'the server' })
    const recogniser = who === 'the phone' ? understanding('I have lost my job') : undefined
    const { enter, perform, isCalm, sandbox, chat, person } = await touchedHome()
    await enter()
    await until(isCalm)
    sandbox.heardNext = 'I have lost my job'
    sandbox.trouble.nextReply({ thinks: 3000 })
    void chat.talk.onPressTalkIn()
    await until(() => microphone.isOpen || recogniser?.startRecognition.mock.calls.length === 1)
    microphone.hear()
    await chat.talk.onPressTalkOut()
    await perform('light')
    await until(() => chat.ongoingReply.roleSpeaking)
    expect(person.rounds.map(({ said }) => said)).toEqual(['I have lost my job'])
  },
)

test('a role who didn’t understand what was said can be touched soon', async () => {
  const microphone = grantedMicrophone()
  const { enter, perform, isCalm, sandbox, chat, person } = await touchedHome()
  await enter()
  await until(isCalm)
  sandbox.heardNext = ''
  void chat.talk.onPressTalkIn()
  await until(() => microphone.isOpen)
  microphone.hear()
  await chat.talk.onPressTalkOut()
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  await perform('light')
  await until(() => chat.ongoingReply.roleSpeaking, 3 * SECOND)
  expect(person.rounds.map(({ said }) => said)).toEqual(['I touch your light.'])
})

test.each(['the server', 'the phone'])(
  'who is speaking when the role changes her clothes reads that it is lost: %s understands',
  async who => {
    const microphone = grantedMicrophone()
    RemoteConfigCache.primeCache({ enableRemoteAsr: who === 'the server' })
    const recogniser = who === 'the phone' ? understanding('I have lost my job') : undefined
    const { enter, isCalm, sandbox, chat, toasts } = await touchedHome()
    await enter()
    await until(isCalm)
    void chat.talk.onPressTalkIn()
    await until(() => microphone.isOpen || recogniser?.startRecognition.mock.calls.length === 1)
    sandbox.trouble.pushScene()
    await until(() => !chat.gameplay.interactionActive)
    await chat.talk.onPressTalkOut()
    await vi.advanceTimersByTimeAsync(5 * SECOND)
    expect(toasts).toEqual(['回复失败'])
  },
)

test('beneath a cut-scene the role rests once it has loaded, and can be touched as soon as it leaves', async () => {
  const { home, enter, isCalm, chat } = await touchedHome()
  const { cutScene, playing } = chat.clips
  runInAction(() => Object.assign(cutScene, { cgUrl: 'file:///dream', cgVisible: true }))
  await vi.advanceTimersByTimeAsync(10 * SECOND)
  expect(playing.status).toBe('play')
  home.cameras.cgFade.loaded()
  await until(() => playing.status === 'pause', 3 * SECOND)
  await enter()
  await until(isCalm, 100)
})

test('whoever touches a role while only the chat is out of reach learns why nothing comes', async () => {
  const { enter, perform, isCalm, sandbox, toasts, chat } = await touchedHome()
  await enter()
  await until(isCalm)
  sandbox.trouble.isSocketDown = true
  sandbox.trouble.drop()
  await vi.advanceTimersByTimeAsync(0)
  await perform('light')
  await until(isCalm)
  expect(toasts).toEqual([t('chat.toast.msg_send_network_error')])
  expect(chat.turn.sendFailed).toBe(false)
})

test.each<[string, (home: Home) => unknown]>([
  ['a text', ({ chat }) => void chat.sendEntry.onSendMessage('Hello!')],
  ['a touch', ({ perform }) => perform('light')],
])('whoever speaks hears nothing of the answer to %s, nor feels it', async (_case, say) => {
  grantedMicrophone()
  const sound = vi.spyOn(AudioManager, 'enqueueOpusAudio')
  const motorStops = vi.spyOn(interactionHaptics, 'stop')
  const home = await touchedHome()
  const { enter, isCalm, chat, stages, sandbox } = home
  await enter()
  await until(isCalm)
  sandbox.trouble.nextReply({ delay: 2500 })
  await say(home)
  motorStops.mockClear()
  void chat.talk.onPressTalkIn()
  await until(() => chat.talk.isPressTalking)
  expect(motorStops).toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sound).not.toHaveBeenCalled()
  expect(stages).not.toContain('reaction_presented')
  await chat.talk.onPressTalkOut()
})

/** 60 ms of speech. */
const PACKET = new Uint8Array([0b01011_0_00, 1])

/** The role has finished one sentence, and the next hasn't arrived yet. */
async function pauseBetweenSentences({ sandbox, chat }: Home) {
  const [session] = [...sandbox.chats]
  const ids = { type: 'tts', session_id: session!.sessionId } as const
  session!.sendFrame({ ...ids, state: 'start' })
  session!.sendFrame({ ...ids, state: 'sentence_start', audioTextType: 'text', text: 'Wait a moment.' })
  session!.sendAudio(PACKET)
  session!.sendFrame({ ...ids, state: 'sentence_end' })
  await vi.advanceTimersByTimeAsync(5000)
  expect(chat.ongoingReply.roleSpeaking).toBe(true)
}

test.each<[string, (home: Home) => unknown]>([
  [
    'turned to another role in mid-sentence',
    async ({ chat, person }) => {
      // The user has met every role today, so that none of them speaks first.
      person.met = Object.fromEntries(chat.model.roleList.map(role => [role.roleId, todayOf(person)]))
      void chat.sendEntry.onSendMessage('Hello!')
      await until(() => chat.ongoingReply.roleSpeaking)
      void chat.roles.switching.onRoleSelected(chat.model.roleList[1]!)
    },
  ],
  [
    'began to speak between two sentences, and took it back',
    async home => {
      await pauseBetweenSentences(home)
      void home.chat.talk.onPressTalkIn()
      await until(() => home.chat.talk.isPressTalking)
      await home.chat.talk.onPressTalkCancel()
    },
  ],
  [
    'waits for the next sentence on a line that has died',
    async home => {
      await pauseBetweenSentences(home)
      home.sandbox.trouble.freezeConnection()
    },
  ],
])('the role doesn’t seem to speak on for somebody who %s', async (_case, leave) => {
  grantedMicrophone()
  const home = await touchedHome()
  await home.enter()
  await until(home.isCalm)
  await leave(home)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(home.chat.ongoingReply.roleSpeaking).toBe(false)
})

test('a tap on the button under which one speaks says nothing, and breaks no connection', async () => {
  grantedMicrophone()
  const { enter, isCalm, chat, sandbox } = await touchedHome()
  await enter()
  await until(isCalm)
  const before = [...sandbox.chats]
  void chat.talk.onPressTalkIn()
  await until(() => chat.talk.isPressTalking)
  await chat.talk.onPressTalkOut()
  await vi.advanceTimersByTimeAsync(40_000)
  expect([...sandbox.chats]).toEqual(before)
})

const isUsable = ({ roleStatus }: HomeRole) => roleStatus === 1

const PARTS = ['ears', 'head', 'cheeks', 'sleeve', 'light', 'tail']

test.each(stories(40))(
  'whatever happens while somebody touches a role, she is calm in the end, and answers the next hand: %i',
  async story => {
    const roll = dice(story)
    vi.spyOn(Math, 'random').mockImplementation(randomOf(story))
    const microphone = grantedMicrophone()
    // In every other story the phone recognises speech itself.
    RemoteConfigCache.primeCache({ enableRemoteAsr: story % 2 === 0 })
    if (story % 2) understanding('I think so, too.')
    const home = await touchedHome()
    const { enter, perform, isCalm, interaction, chat, clips, person, sandbox, stages } = home
    await enter()
    const touch = async () => {
      interaction.tutorial.close()
      await perform(roll(PARTS))
    }
    const speak = async () => {
      const { talk } = chat
      void talk.onPressTalkIn(roll([1, 2]))
      await vi.advanceTimersByTimeAsync(roll([0, 500, 3000]))
      microphone.hear()
      void roll([talk.onPressTalkOut, talk.onPressTalkOut, talk.onPressTalkCancel])()
    }
    const events = [
      ...[touch, touch, touch, touch, touch, touch, touch, touch],
      () => Promise.all([touch(), touch()]),
      () => interaction.exit({ staysAsIs: roll([true, false]) }),
      enter,
      enter,
      interaction.showTutorial,
      speak,
      speak,
      () => void chat.talk.onPressTalkIn(roll([1, 2])),
      () => void chat.talk.onPressTalkOut(),
      () => void chat.talk.onPressTalkCancel(),
      () => void chat.sendEntry.onSendMessage('Hello!'),
      () => void chat.roles.switching.onRoleSelected(roll(chat.model.roleList.filter(isUsable))),
      () => void [...sandbox.chats].at(-1)?.offerPhoto(),
      sandbox.trouble.pushScene,
      sandbox.trouble.drop,
      sandbox.trouble.freezeConnection,
      () =>
        sandbox.trouble.nextReply(
          roll([
            ...[{ silent: true }, { drop: true }, { delay: 5000 }, { thinks: 5000 }],
            ...[{ state: 'failed' }, { toast: 'No more today.' }],
          ] as const),
        ),
      () => {
        sandbox.heardNext = ''
      },
      () => sandbox.trouble.nextRequest('/api/user/userToyDevice/activate', 'slow'),
      () => {
        appEvents.emit('APP_STATE_CHANGE', 'background')
        appEvents.emit('APP_STATE_CHANGE', 'active')
      },
    ]
    for (let step = 0; step < 60; step++) {
      await roll(events)()
      await vi.advanceTimersByTimeAsync(roll([0, 100, 1000, 4000]))
    }

    sandbox.trouble.nextReply({})
    interaction.exit()
    expect(chat.gameplay.interactionScope).toBeNull()
    // Lets everything that is under way happen, until the phone has noticed that its connection is dead.
    await vi.advanceTimersByTimeAsync(15_000)
    await until(() => [...sandbox.chats].every(({ isDead }) => !isDead), 3 * MINUTE)
    await until(() => chat.model.status === 'connected' && chat.gameplay.outfitGameplay !== null, 60_000)
    await until(() => interaction.outfit?.reactions.isReady === true)
    await enter()
    await until(isCalm, 60_000)
    expect([microphone.isOpen, clips.warp]).toEqual([false, null])
    // Only typed text returns to the input when it couldn't be sent.
    expect(chat.composer.inputText).toMatch(/^(Hello!)?$/)
    const before = person.rounds.length
    stages.length = 0
    const words = await perform('light')
    await until(() => stages.includes('calm_restored'))
    expect(person.rounds.slice(before).map(({ said }) => said)).toEqual([words])
  },
)
