import path from 'node:path'
import { BufferTarget, EncodedAudioPacketSource, EncodedPacket, MovOutputFormat, Output } from 'mediabunny'
import { expect, test } from 'vitest'
import type { Person } from '../sandbox/Records'
import { portrait } from '../sandbox/testing/portrait'
import { finishWorks } from '../sandbox/works/works'
import { wavFile } from '../src/services/voices/wavFile'
import { openScreen, openStage, type Phone, picture, pressSlowly } from './browser'
import { lookUp, say } from './talking'

const stage = await openStage()
stage.sandbox.trouble.habits = ['behind', 'expiring']

const media = (file: string) => path.join(import.meta.dirname, '../sandbox/world/media', file)

const PICTURE = '/storage/me.png'

/** Gives a user a complete draft of a role, with an uploaded picture. */
function begun(person: Person, voice?: string) {
  stage.sandbox.storage.write('me.png', portrait())
  const drawing = { picture: PICTURE, readyAt: 0 }
  const id = stage.sandbox.records.nextId()
  const outfit = { clothNo: String(id + 1e6), name: 'First outfit', scene: 'At home', tag: 1 as const }
  person.works = [
    {
      id,
      characterNo: `U${id}`,
      changedAt: Date.now(),
      source: 1,
      outfits: [{ ...outfit, dialoguePortrait: drawing, portrait: drawing, avatar: drawing }],
      expert: {
        fullBody: PICTURE,
        steps: {
          characterProfile: {
            baseInfo: { name: 'Sorrel', age: '31', race: '人类', occupation: 'She mends lamps.' },
            worldView: { background: 'She lives by the sea.' },
            otherDescriptionsInput: 'She mends lamps by the sea.',
          },
          dialogueStyle: voice ? { voice, dialogueVoiceLanguage: 'en-US' } : {},
          publishSettings: { authorNote: 'Ask about the lamp.', clothNo: outfit.clothNo },
        },
      },
    },
  ]
  return person.works[0]!
}

async function openDraft(phone: Phone & { person: Person }) {
  // The page asks once, and the servers hear late of a draft that comes from no phone.
  const { records } = stage.sandbox
  await expect.poll(() => records.readLate(() => records.person(phone.person.id)?.works)).toBeTruthy()
  await openScreen(phone, 'MyWorkPage')
  await phone.app.getByRole('button', { name: 'Sorrel, draft' }).click()
}

type GivenFile = string | { name: string; mimeType: string; buffer: Buffer }

/** Selects a file in the dialog that `press` opens. */
async function give({ page }: Phone, press: () => Promise<void>, file: GivenFile) {
  const chooser = page.waitForEvent('filechooser')
  await press()
  await (await chooser).setFiles(file)
}

async function goOn(phone: Phone, step: number) {
  await pressSlowly(phone.app.getByTestId('step-next'))
  const current = () => phone.app.getByTestId(`step-${step}`).getAttribute('aria-pressed')
  await expect.poll(current).toBe('true')
}

/** Publishes the role and starts a conversation. */
async function publish(phone: Phone, person: Person) {
  const { app } = phone
  await pressSlowly(phone.app.getByTestId('step-next'))
  await app.getByTestId('MyWorkPage').waitFor()
  finishWorks([person])
  await app.getByTestId('tab-2').click()
  await app.getByRole('button', { name: /^Sorrel(?!.*(Generating|draft))/ }).click()
  await app.getByTestId('start-chat').click()
  await expect.poll(() => person.role).toBe(person.works![0]!.id)
}

test('a new outfit fails, is drawn, tried on and taken, and the role puts it on when asked', async () => {
  const phone = await stage.phoneOf({ diamonds: 400 }, { os: 'ios' })
  const { app, page, person } = phone
  const work = begun(person, 'calm')
  await openDraft(phone)
  await app.getByTestId('outfit-add').click()
  const editor = app.getByTestId('CostumeCreatePage')

  // Leaving the form asks about the unsaved text.
  await app.getByTestId('outfit-name').fill('Garden coat')
  await page.keyboard.press('Escape')
  await page.keyboard.press('Escape')
  await app.getByTestId('AlertDialog').getByText('Cancel').click()
  await app.getByTestId('AlertDialog').waitFor({ state: 'detached' })
  await app.getByTestId('outfit-scenes').fill('In the garden')

  // A forbidden picture is refused before it costs anything.
  await app.getByTestId('drawing-dialogue').click()
  await app.getByTestId('choice-generate').click()
  stage.sandbox.trouble.forbidNextPicture()
  await app.getByTestId('drawing-words').fill('#unsafe')
  await app.getByTestId('reference-add').click()
  const fromAlbum = () => app.getByText('Select from your photo library').click()
  await give(phone, fromAlbum, media('girl/outfit-1/portrait.webp'))
  await app.getByText('The picture contains sensitive information').waitFor()
  await app.getByTestId('drawing-order').click()
  await app.getByTestId('drawing-dialogue-busy').waitFor()
  finishWorks([person])
  await app.getByText('Build failed').waitFor()
  expect(person.diamonds).toBe(400)

  await app.getByTestId('drawing-dialogue').click()
  await app.getByTestId('choice-generate').click()
  await app.getByTestId('drawing-words').fill('A green coat with many pockets')
  await app.getByTestId('drawing-order').click()
  await app.getByTestId('drawing-dialogue-busy').waitFor()
  finishWorks([person])
  await app.getByRole('button', { name: 'dialogue drawing', exact: true }).click()
  await app.getByTestId('choice-preview').click()
  await app.getByText('Generating preview').waitFor()
  finishWorks([person])
  const figure = app.getByTestId('preview-figure')
  // The screen has opened completely.
  await app.getByTestId('preview-confirm').click({ trial: true })
  const before = (await figure.boundingBox())!
  // Zooms in with two fingers.
  await page.mouse.move(550, 400)
  await page.keyboard.down('Control')
  await page.mouse.wheel(0, -120)
  await page.keyboard.up('Control')
  await expect.poll(async () => (await figure.boundingBox())!.width).toBeGreaterThan(1.2 * before.width)
  await picture(phone, 'making-try-on')
  await page.keyboard.press('Escape')
  // The full-body picture is the user’s own.
  await app.getByTestId('drawing-outfit').click()
  await app.getByText('Upload pictures(9:16)').click()
  await give(phone, fromAlbum, media('girl/outfit-1/portrait.webp'))
  await app.getByTestId('drawing-outfit-busy').waitFor()
  finishWorks([person])
  await editor.getByTestId('outfit-save').click()
  await editor.waitFor({ state: 'detached' })
  // The picture is the same person in a green coat.
  expect(work.outfits[1]).toMatchObject({
    name: 'Garden coat',
    scene: 'In the garden',
    dialoguePortrait: { picture: `${PICTURE}/green.png` },
  })

  for (const step of [1, 2, 3]) await goOn(phone, step)
  await publish(phone, person)
  await app.getByTestId('scene').click()
  await app.getByTestId('chat-text-entry').click()
  await app.getByTestId('composer').getByLabel('Outfits').click()
  await app.getByText('Garden coat').click()
  await app.getByTestId('clothing-confirm').click()
  await app.getByTestId('chat-input').press('Enter')
  await expect.poll(() => person.scenes[work.id]?.id).toBe('town-1')
  await lookUp(phone)
  await picture(phone, 'making-worn')
  await page.context().close()
})

/** Waits until a recording has reached this length. */
const recorded = ({ app }: Phone, seconds: number) =>
  expect
    .poll(async () => Number((await app.getByTestId('record-time').textContent())?.replace(':', '')))
    .toBeGreaterThanOrEqual(seconds)

test('an iPhone records a new voice, though another one was just heard', async () => {
  const phone = await stage.phoneOf({}, { os: 'ios' })
  const { app, page, person } = phone
  const voice = { id: 7, title: 'Mine', description: '', likeness: 'calm', isFailed: false, readyAt: 0 }
  person.voices = [voice]
  begun(person, 'clone-7')
  await openDraft(phone)
  // A double tap doesn't skip a step.
  await app.getByTestId('step-next').dblclick({ delay: 60 })
  await app.getByTestId('step-1').and(app.locator('[aria-pressed=true]')).waitFor()
  await goOn(phone, 2)
  await app.getByTestId('field-voice').click()
  await app.getByTestId('PickerSoundModal').getByTestId('voices-create').click()
  await app.getByTestId('MyVoicePage').getByTestId('voices-create').click()
  await app.getByTestId('mode-record').click()
  await app.getByTestId('record').click()
  await recorded(phone, 1)

  // The form scrolls for the keyboard during the tap, which puts another field under the finger: the tap still counts
  // for the first.
  await app.getByTestId('record-finish').click()
  await app.getByTestId('sample').waitFor()
  const name = app.getByLabel('sound name')
  await name.hover()
  const next = (await app.getByLabel('sound description').boundingBox())!
  await page.mouse.down()
  await page.mouse.move(next.x + 9, next.y + 9)
  await page.mouse.up()
  await page.keyboard.type('Mine, too')
  expect(await name.inputValue()).toBe('Mine, too')
  await page.context().close()
})

const RATE = 16_000
/** Returns a sound that the app accepts as a voice. */
const hum = (seconds: number) =>
  Int16Array.from({ length: seconds * RATE }, (_, i) => 9000 * Math.sin((2 * Math.PI * 110 * i) / RATE))

async function filmWithSound(): Promise<Buffer> {
  const output = new Output({ format: new MovOutputFormat(), target: new BufferTarget() })
  const source = new EncodedAudioPacketSource('pcm-s16')
  output.addAudioTrack(source)
  await output.start()
  const sound = new Uint8Array(hum(12).buffer)
  await source.add(new EncodedPacket(sound, 'key', 0, 12), {
    decoderConfig: { codec: 'pcm-s16', numberOfChannels: 1, sampleRate: RATE },
  })
  await output.finalize()
  return Buffer.from(output.target.buffer!)
}

test('a voice out of a video, or out of the microphone: the role speaks with it', async () => {
  const phone = await stage.phoneOf({ diamonds: 400 }, { os: 'android' })
  const { app, page, person } = phone
  begun(person)
  await openScreen(phone, 'MyVoicePage')
  await app.getByTestId('voices-create').click()
  const screen = app.getByTestId('VoiceCreatePage')
  const from = (source: string) => async () => {
    await app.getByTestId('sample-add').click()
    await app.getByTestId('ActionSheetList').getByText(source).click()
  }
  const fromVideo = from('Upload video/record screen')
  await give(phone, fromVideo, media('fox/film-1.mp4'))
  await app.getByText('the video has no audio track').waitFor()
  await give(phone, fromVideo, {
    name: 'sea.mov',
    mimeType: 'video/quicktime',
    buffer: await filmWithSound(),
  })
  await app.getByTestId('sample').getByText('00:12').waitFor()
  const buffer = Buffer.from(wavFile([hum(4)], RATE))
  await app.getByTestId('sample-delete').click()
  await give(phone, from('Upload audio files'), { name: 'short.wav', mimeType: 'audio/wav', buffer })
  await app.getByTestId('sample').getByText('00:04').waitFor()
  await screen.getByLabel('sound name').fill('Grandfather')
  await page.keyboard.press('Escape')
  await app.getByTestId('voice-create').click()
  await app.getByText('longer than 10 seconds and shorter').last().waitFor()

  // The recording survives a phone call and a full disk, and leaving the screen asks first.
  await app.getByTestId('mode-record').click()
  await app.getByTestId('record').click()
  await recorded(phone, 2)
  const call = page.getByRole('button', { name: 'Somebody calls' })
  await call.click()
  await app.getByLabel('Continue recording').waitFor()
  await call.click()
  await app.getByLabel('Continue recording').click()
  await recorded(phone, 11)
  await app.evaluate(() => localStorage.setItem('phone:disk', 'full'))
  await app.getByTestId('record-finish').click()
  await app.getByText('The phone’s storage is full').waitFor()
  await app.evaluate(() => localStorage.removeItem('phone:disk'))
  await picture(phone, 'making-recording')
  // Waits for the toast to disappear, since a press too soon after the last one is ignored.
  await app.getByText('The phone’s storage is full').waitFor({ state: 'hidden' })
  await app.getByTestId('record-finish').click()
  await app.getByTestId('sample').waitFor()
  await page.keyboard.press('Escape')
  await app.getByTestId('AlertDialog').getByText('Cancel').click()
  await app.getByTestId('AlertDialog').waitFor({ state: 'detached' })
  await app.getByTestId('quality-1').click()
  await app.getByTestId('voice-create').click()
  await screen.waitFor({ state: 'detached' })
  expect(person.diamonds).toBe(350)
  const voice = app.getByTestId(`voice-${person.voices![0]!.id}`)
  await voice.getByText('Generating').waitFor()
  finishWorks([person])
  // The list updates without a reload.
  await voice.getByTestId('listen').click()
  await voice.getByTestId('listen').and(app.locator('[aria-pressed=true]')).waitFor()
  await picture(phone, 'making-voices')
  await page.keyboard.press('Escape')
  await voice.waitFor({ state: 'detached' })

  await openDraft(phone)
  await goOn(phone, 1)
  await goOn(phone, 2)
  await app.getByTestId('field-voice').click()
  await app.getByTestId('PickerSoundModal').getByText('my timbre').click()
  await app.getByRole('radio', { name: 'Grandfather' }).click()
  await app.getByTestId('voice-confirm').click()
  await app.getByTestId('PickerSoundModal').waitFor({ state: 'detached' })
  await goOn(phone, 3)
  await publish(phone, person)
  expect(stage.sandbox.cast.find(person.role)!.voice).toBe(`newcomer-${person.voices![0]!.likeness}`)
  await app.getByTestId('scene').click()
  await say(phone, 'Hello, Sorrel!')
  await expect.poll(() => person.rounds.length).toBe(1)
  await page.context().close()
})
