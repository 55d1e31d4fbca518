import { runInAction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { world } from '../../../../sandbox/world/world'
import { files } from '../../../../simulator/native/files/files'
import { videoSound } from '../../../../simulator/native/media/videoSound'
import { TosUploader } from '../../../services/uploads/TosUploader'
import { BatchLog } from './BatchLog'
import type { BatchRole } from './BatchRole'
import { BatchRoleCreateVM } from './BatchRoleCreateVM'

async function begin(pace = 0) {
  const story = await EditorStory.begin({ world, pace })
  story.user.diamonds = 2000
  vi.spyOn(TosUploader, 'uploadToTos').mockImplementation(async (path, key) => {
    story.sandbox.storage.write(key, await files.read(path))
    return key
  })
  // Phones may write another audio format than the requested one.
  vi.spyOn(videoSound, 'extractAudioFromVideo').mockImplementation(async (_film, target) => {
    const uri = target.replace('.m4a', '.wav')
    await files.write(uri, 'sound')
    return { uri, name: 'sound.wav', size: 5 }
  })
  const page = new BatchRoleCreateVM()
  const leave = page.start()
  page.onChangeUrl(`${story.sandbox.address}/role-list.json`)
  await page.onLoadJson()
  return { story, page, leave, model: page.model }
}

/** Advances the clock by a second at a time, so that polls run. */
async function until(story: EditorStory, isSo: () => boolean) {
  for (let second = 0; !isSo() && second < 600; second++) await story.pass(1000)
  expect(isSo()).toBe(true)
}

test('ten roles out of a list with two faulty entries, for what they cost in the editor', async () => {
  const { story, page, model } = await begin()
  expect(model.roles).toHaveLength(12)
  void page.onStart()
  await until(story, () => !model.running)
  expect(model.results?.filter(({ success }) => !success)).toEqual([
    { index: 3, name: 'Cole', success: false, error: '未配置参考图 referenceImage' },
    { index: 8, name: 'Hope', success: false, error: '该角色未配置任何服饰（clothings 至少一套）' },
  ])
  expect(model.successes).toBe(10)
  expect(story.user.voices?.map(({ title }) => title)).toEqual(['Ada'])
  // For each role: two outfit drawings, the detail pictures, an outfit and the videos.
  expect(story.user.diamonds).toBe(2000 - 10 * (10 + 10 + 15 + 30 + 60))
  const made = story.sandbox.cast.find(model.results![0]!.characterNo)
  expect(made).toMatchObject({ name: { en: 'Ada' }, gender: 'female', age: '24' })
  expect((await files.list(files.caches)).filter(({ name }) => name.startsWith('batch_'))).toEqual([])
  expect(await BatchLog.readTodayLog()).toContain(
    `最终创建角色接口请求参数 {"api":"/api/character/updateCharacter","params":{"characterNo":"${model.results![0]!.characterNo}","characterAppearance":{`,
  )
})

test.each<[string, string, (story: EditorStory, role: BatchRole) => unknown]>([
  [
    'an address without a picture',
    '图片下载失败 HTTP 404',
    (story, role) => (role.referenceImage = `${story.sandbox.address}/media/missing.png`),
  ],
  [
    'a missing picture on the phone',
    'cloth_full_0图片文件读取失败：文件不存在',
    (_story, role) => (role.clothings[0]!.fullBodyImage = '/missing.png'),
  ],
  [
    'a file of the app in place of a picture',
    'cloth_full_0图片文件读取失败：不是图片',
    async (_story, role) => {
      role.clothings[0]!.fullBodyImage = '/session.json'
      await files.write('/session.json', '{"token":"secret"}')
    },
  ],
  [
    'a voice sample that is too long',
    '音色样本超过20MB',
    () =>
      vi.spyOn(videoSound, 'extractAudioFromVideo').mockImplementation(async (_film, uri) => {
        await files.write(uri, new Uint8Array(20 * 1024 * 1024 + 1))
        return { uri, name: 'sound.m4a', size: 0 }
      }),
  ],
  [
    'a film without sound',
    '提取音轨失败：no audio track',
    () => vi.spyOn(videoSound, 'extractAudioFromVideo').mockRejectedValue(new Error('no audio track')),
  ],
])('%s: the result says "%s"', async (_case, error, spoil) => {
  const { story, page, model } = await begin()
  const role = structuredClone(model.roles[0]) as BatchRole
  await spoil(story, role)
  runInAction(() => (model.roles = [role]))
  void page.onStart()
  await until(story, () => !model.running)
  expect(model.results).toMatchObject([{ success: false, error }])
})

test('a stop ends the wait, pays for nothing more, and lets the next run begin', async () => {
  const { story, page, model } = await begin(1)
  void page.onStart()
  await until(story, () => model.logs.some(line => line.includes('轮询 1 套服饰')))
  const { diamonds } = story.user
  page.onStop()
  await story.pass()
  expect([model.running, model.results, model.logs.at(-1)]).toEqual([false, [], '已停止后续批量创建步骤'])
  await story.pass(60_000)
  expect(story.user.diamonds).toBe(diamonds)
  void page.onStart()
  await until(story, () => model.logs.some(line => line.includes('创建服饰')))
  page.onStop()
  await story.pass()
})

test.each([
  ['no address', 'ftp://x/y.json', undefined, 'Enter an http or https address'],
  ['a page', 'https://x/y', new Response('<html>'), 'The file is no valid JSON'],
  ['no list', 'https://x/y', Response.json({ roles: [] }), 'The file must hold a list of characters'],
  ['a list in a list', 'https://x/y', Response.json([[]]), 'The file must hold a list of characters'],
  ['nothing there', 'https://x/y', new Response('', { status: 404 }), '下载失败 HTTP 404'],
])('%s is told, and can be corrected', async (_case, address, reply, words) => {
  const { story, page, model } = await begin()
  vi.stubGlobal('fetch', async () => reply)
  page.onChangeUrl(address)
  await page.onLoadJson()
  expect([story.toasts.at(-1), model.roles.length, model.isIdle]).toEqual([words, 0, true])
})
