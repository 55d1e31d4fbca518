import { describe, expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { tinyWorld } from '../../sandbox/testing/tinyWorld'
import { AppRestart } from '../services/AppRestart'
import { LoginCoordinator } from '../services/account/LoginCoordinator'
import { UserCenter } from '../services/account/UserCenter'
import { AddressForm } from './badge/shop/AddressForm'
import { ChatVM } from './chat/ChatVM'
import { TopicList } from './create/topics/TopicList'
import { CostumeCreateVM } from './outfits/editor/CostumeCreateVM'
import { IdsVM } from './role/identity/IdsVM'
import { RoleSettingNewVM } from './role/settings/RoleSettingNewVM'
import { RoleSettingVM } from './role/settings/RoleSettingVM'
import { VoiceCreateVM } from './voices/create/VoiceCreateVM'

/** A form that starts empty, and can be filled in and read. */
interface Form {
  write(): void
  read(): unknown
  close(): void
}

const ROLES = tinyWorld.roles.map(({ id }) => ({ roleId: id, characterNo: `C${id}` }))

/** Forms that belong to one of several roles. */
const roleForms: Record<string, (story: EditorStory, role?: (typeof ROLES)[number]) => Promise<Form>> = {
  async 'the role’s topics'(_story, { roleId } = ROLES[0]!) {
    const topics = new TopicList({ of: `${roleId} hobbies` })
    return {
      write: () => topics.onInputChanged(0, 'Lamps'),
      read: () => topics.list,
      close: topics.start(),
    }
  },
  async 'an outfit'(_story, { characterNo } = ROLES[0]!) {
    const outfit = new CostumeCreateVM({ characterNo }, () => {})
    return {
      write() {
        outfit.onNameChange('Apron')
        outfit.onScenesChange('At work')
      },
      read: () => [outfit.costumeName, outfit.costumeScenes],
      close: outfit.start(),
    }
  },
  async 'the role settings'(story, role = ROLES[0]!) {
    const { identity, words, start } = new RoleSettingNewVM(role)
    const close = start()
    await story.pass()
    return {
      write() {
        identity.form.onIdNameChange('Robin')
        identity.form.onWhoAmIChange('A sailor who is afraid of water.')
        words.onVoiceCorrectionChange('Sorrel\nmoth')
      },
      read: () => [identity.form.card, words.text],
      close,
    }
  },
  async 'the older role settings'(story, { roleId } = ROLES[0]!) {
    const { words, start } = new RoleSettingVM(roleId)
    const close = start()
    await story.pass()
    return { write: () => words.onVoiceCorrectionChange('Sorrel'), read: () => words.text, close }
  },
  async 'the identity card'(story, role = ROLES[0]!) {
    const { form, start } = new IdsVM(role, () => {})
    const close = start()
    await story.pass()
    return { write: () => form.onWhoAmIChange('A sailor'), read: () => form.whoAmI, close }
  },
}

const forms: Record<string, (story: EditorStory) => Promise<Form>> = {
  ...roleForms,
  async 'the role editor, four steps'(story) {
    const { model, steps, persona, detailImages } = await story.open({ createMode: 'expert' })
    steps.onStep(1)
    return {
      write() {
        story.type('baseInfo_name', 'Sorrel')
        persona.setText('She mends lamps.')
        detailImages.setPrompt('avatar', 'With a lamp')
      },
      read: () => [model.forms.expert.answers.baseInfo_name, persona.customText, detailImages.prompts.avatar],
      close: () => story.close(),
    }
  },
  async 'the role editor, simple form'(story) {
    const { model } = await story.open()
    return {
      write: () => story.type('roleSetting', 'She mends lamps.'),
      read: () => model.forms.quick.answers.roleSetting,
      close: () => story.close(),
    }
  },
  async 'a voice'() {
    const voice = new VoiceCreateVM(() => {})
    return {
      write: () => voice.onDescriptionChange('Hoarse'),
      read: () => voice.description,
      close: voice.start(),
    }
  },
  async 'the address for a badge'() {
    const address = new AddressForm({}, () => {})
    return {
      write() {
        address.onReceiverNameChange('Robin')
        address.onRegionSelected(['浙江省', '杭州市', '西湖区'])
      },
      read: () => [address.receiverName, address.region, address.selectedRegion],
      close: address.start(),
    }
  },
  async 'the message to a role'(story) {
    vi.stubGlobal('WebSocket', story.sandbox.WebSocket)
    const chat = new ChatVM()
    chat.start()
    await story.pass(5000)
    expect(chat.model.chatStatus).toBe('chatting')
    return {
      write: () => chat.composer.setInputText('Do you like the sea?'),
      read: () => chat.composer.inputText,
      close: chat.end,
    }
  },
}

/** The system ends the app, and the user opens it again: only what was stored is left. */
async function startAgain() {
  UserCenter.drafts.clear()
  await UserCenter.setup()
}

test.each(Object.keys(forms))('the phone ends the app while somebody writes: %s', async name => {
  onTestFinished(AppRestart.persistOnExit(UserCenter.drafts))
  const story = await EditorStory.begin()
  const form = await forms[name]!(story)
  const before = form.read()
  form.write()
  const written = form.read()
  expect(written).not.toEqual(before)
  AppRestart.stateChanged('background')
  await story.pass()
  form.close()
  await startAgain()
  const again = await forms[name]!(story)
  expect(again.read()).toEqual(written)
  again.close()
})

test.each(Object.entries(roleForms))(
  'what is written for one role is in no form of another: %s',
  async (_name, open) => {
    onTestFinished(AppRestart.persistOnExit(UserCenter.drafts))
    const story = await EditorStory.begin()
    const readOther = async () => {
      const form = await open(story, ROLES[1])
      await story.pass()
      form.close()
      return form.read()
    }
    const before = await readOther()
    const form = await open(story)
    form.write()
    AppRestart.stateChanged('background')
    form.close()
    AppRestart.stateChanged('active')
    expect(await readOther()).toEqual(before)
  },
)

test.each(Object.keys(forms).flatMap(name => [[name, 'before'] as const, [name, 'after'] as const]))(
  'Android closes and reopens all screens, as it does for another text size: %s is as it was, opened %s the app is active',
  async (name, moment) => {
    onTestFinished(AppRestart.persistOnExit(UserCenter.drafts))
    const story = await EditorStory.begin()
    const form = await forms[name]!(story)
    form.write()
    const written = form.read()
    AppRestart.stateChanged('background')
    form.close()
    if (moment === 'after') AppRestart.stateChanged('active')
    const again = await forms[name]!(story)
    AppRestart.stateChanged('active')
    await story.pass()
    expect(again.read()).toEqual(written)
    again.close()
  },
)

describe('a message, when the phone is put away', () => {
  async function begin() {
    const story = await EditorStory.begin()
    vi.stubGlobal('WebSocket', story.sandbox.WebSocket)
    onTestFinished(() => AppRestart.stateChanged('active'))
    /** Starts the app again, and returns its chat with the restored input. */
    const open = async (isLeft = false) => {
      AppRestart.stateChanged(isLeft ? 'background' : 'active')
      const chat = new ChatVM()
      chat.start()
      await story.pass(5000)
      return chat
    }
    const chat = await open()
    chat.composer.setInputText('Do you like the sea?')
    return { story, chat, open }
  }

  test('isn’t there to be said again if it still went out', async () => {
    const { story, chat, open } = await begin()
    story.sandbox.trouble.latency = 1000
    void chat.sendEntry.onSendMessage()
    AppRestart.stateChanged('background')
    await story.pass(9000)
    expect(story.user.rounds.map(({ said }) => said)).toEqual(['Do you like the sea?'])
    story.sandbox.trouble.latency = 0
    chat.end()
    const again = await open()
    expect(again.composer.inputText).toBe('')
    again.end()
  })

  test.each([
    { name: 'that never arrived is back in the input', isHeard: false, waited: 1000 },
    { name: 'that the role still thinks about isn’t', isHeard: true, waited: 31_000 },
  ])('$name after the phone has ended the app', async ({ isHeard, waited }) => {
    const { story, chat, open } = await begin()
    if (isHeard) story.sandbox.trouble.nextReply({ delay: 60_000 })
    else story.sandbox.trouble.freezeConnection()
    await chat.sendEntry.onSendMessage()
    await story.pass(waited)
    AppRestart.stateChanged('background')
    await story.pass(40_000)
    chat.end()
    const again = await open()
    expect(again.composer.inputText).toBe(isHeard ? '' : 'Do you like the sea?')
    again.end()
  })

  test.each([
    { name: 'waits for its writer', isWriter: true },
    { name: 'isn’t shown to anybody else', isWriter: false },
  ])('$name when the phone has ended the app and the servers the session', async ({ isWriter }) => {
    LoginCoordinator.initialize(() => {})
    const { story, chat, open } = await begin()
    const { sandbox, user } = story
    AppRestart.stateChanged('background')
    await story.pass()
    chat.end()
    sandbox.trouble.expireSessions()
    const again = await open()
    expect(UserCenter.isLogin()).toBe(false)
    expect(again.composer.inputText).toBe('Do you like the sea?')
    const next = isWriter ? user : sandbox.welcome({ isGuest: false })
    void again.login.onLoginSuccess({ userId: next.id, token: sandbox.records.startSession(next) })
    await story.pass(5000)
    expect(again.composer.inputText).toBe(isWriter ? 'Do you like the sea?' : '')
    again.end()
  })

  test('is still there after two starts, though nobody saw the first one end', async () => {
    const { story, chat, open } = await begin()
    AppRestart.stateChanged('background')
    await story.pass()
    chat.end()
    const unseen = await open(true)
    unseen.end()
    const again = await open()
    expect(again.composer.inputText).toBe('Do you like the sea?')
    again.end()
  })
})
