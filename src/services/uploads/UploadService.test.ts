import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Storage } from '../../../sandbox/Storage'
import { wrongClock } from '../../../sandbox/testing/wrongClock'
import { HOUR, MINUTE } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { NoAnswer } from '../requests/ApiResponse'
import { syncServerTime } from '../requests/serverNow'
import { StorageAbroad } from './TosUploader'
import { Uploads } from './UploadService'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 5, 12) }))

/** A server that always returns this data. */
const server = (data: object) => ({ query: async <Data>() => ({ code: 0, data: data as Data }) })

/** The global edition's storage, which checks signatures with code of its own. */
function abroad(change: Record<string, string> = {}, clockAhead = 0) {
  const storage = new Storage()
  const answer = wrongClock(clockAhead, storage.answer)
  const { sessionToken, ...credentials } = storage.issue()
  const data = {
    ...credentials,
    stsToken: sessionToken,
    region: 'local',
    bucket: 'badge',
    endpoint: 'https://storage-local.sandbox.invalid/',
    public_bucket_host: 'https://pictures.example//',
    ...change,
  }
  const types: unknown[] = []
  const uploader = new StorageAbroad(server(data), {
    async upload(path, url, { headers } = {}) {
      types.push(headers?.['Content-Type'])
      const reply = await answer(new Request(url, { method: 'PUT', body: `bytes of ${path}`, headers }))
      return { status: reply.status, body: await reply.text() }
    },
  })
  return { uploader, storage, types }
}

test('files are stored abroad under dated keys, with a signature that the storage accepts', async () => {
  const { uploader, storage, types } = abroad()
  const files = ['/a.b/photo.JPG', '/a.b/voice'].map(filePath => ({ filePath }))
  const uploaded = await uploader.uploadFilesToTos(files, { randomId: '7 月', format: '.mp3' })
  expect(uploaded.map(({ objectKey }) => objectKey.replace(/[\da-f-]{36}/, 'UUID'))).toEqual([
    'badge/2027/03/05/UUID-7 月.JPG',
    'badge/2027/03/05/UUID-7 月.mp3',
  ])
  expect(uploaded[0]).toMatchObject({ result: '1', host: 'https://pictures.example' })
  expect(types).toEqual(['image/jpeg', 'audio/mpeg'])
  expect(new TextDecoder().decode(storage.read(uploaded[0]!.objectKey))).toBe('bytes of /a.b/photo.JPG')
})

test('a phone whose clock is an hour fast stores files, too, once it has heard of the servers’ time', async () => {
  const { uploader, storage } = abroad({}, HOUR)
  syncServerTime(new Date(Date.now() - HOUR).toUTCString())
  expect(storage.has(await uploader.uploadToTos('/a.png', 'badge/a.png'))).toBe(true)
  syncServerTime(new Date().toUTCString())
})

test.each<[string, Record<string, string>, string]>([
  [
    'another host',
    { endpoint: 'https://storage-local.sandbox.invalid.evil.example' },
    'TOS 临时凭证不完整或存储地址无效',
  ],
  ['another region', { region: 'elsewhere' }, 'TOS 临时凭证不完整或存储地址无效'],
  ['a wrong secret', { accessKeySecret: 'guessed' }, 'TOS 上传失败 HTTP 403 SignatureDoesNotMatch'],
])('credentials of %s store nothing', async (_case, change, message) => {
  const { uploader } = abroad(change)
  await expect(uploader.uploadToTos('/a.png', uploader.createTosObjectKey('/a.png'))).rejects.toThrow(message)
})

test('a proxy’s page in place of the storage’s answer stores nothing', async () => {
  const { sessionToken: stsToken, ...keys } = new Storage().issue()
  const place = { region: 'local', bucket: 'badge', endpoint: 'https://storage-local.sandbox.invalid' }
  const uploader = new StorageAbroad(server({ ...keys, ...place, stsToken }), {
    upload: async () => ({ status: 200, body: '<html><title>Not allowed here</title></html>' }),
  })
  await expect(uploader.uploadToTos('/a.png', 'badge/a.png')).rejects.toThrow('TOS 上传失败')
})

test('no credentials, no connection and no path are told apart', async () => {
  const refuse = async () => Promise.reject(new NoAnswer({ code: 500, message: 'SECRET' }))
  const refused = new StorageAbroad({ query: refuse }, { upload: async () => ({ status: 200, body: '' }) })
  await expect(refused.uploadFilesToTos([{ filePath: '/a' }])).rejects.toThrow('TOS 凭证请求失败 500')
  expect(await refused.uploadFilesToTos([])).toEqual([])
  await expect(abroad().uploader.uploadFilesToTos([{ filePath: ' ' }])).rejects.toThrow(
    '上传文件路径不能为空',
  )
})

const given = {
  accessKeyId: 'id',
  accessKeySecret: 'secret',
  endpoint: 'oss',
  filePrefix: 'badge',
  host: 'https://cdn',
}

test('in China the host stores the files, and an incomplete reply ends it', async () => {
  const store = vi.fn(async (_credentials: unknown, items: { objectKey: string }[]) =>
    items.map(({ objectKey }) => ({ objectKey, result: '1' })),
  )
  const [file] = await new Uploads(server(given), undefined, store).aliOSSupLoadAuto([
    { filePath: 'file:///a.png' },
  ])
  expect(file).toMatchObject({ result: '1', host: 'https://cdn' })
  expect(file!.objectKey).toMatch(/^badge\/[\da-f-]{36}-\.png$/)
  const incomplete = new Uploads(server({ ...given, endpoint: '' }), undefined, store)
  await expect(incomplete.aliOSSupLoadAuto([{ filePath: '/a.png' }])).rejects.toThrow('could not be null')
})

test('in China a file that the storage refused has no key that anybody could use', async () => {
  const results = ['0', '1']
  const uploads = new Uploads(server(given), undefined, async (_credentials, items) =>
    items.map(({ objectKey }) => ({ objectKey, result: results.shift()! })),
  )
  expect(await uploads.storeFile('/voice', { format: '.mp3' })).toBeUndefined()
  expect(await uploads.storeFile('/voice', { format: '.mp3' })).toMatch(/^badge\/.+\.mp3$/)
})

test('in China, too, nobody waits for ever for a line that broke without a word', async () => {
  const uploads = new Uploads(server(given), undefined, () => new Promise(() => {}))
  const stored = expect(uploads.storeFile('/a.png')).rejects.toThrow(NoAnswer)
  await vi.advanceTimersByTimeAsync(2 * MINUTE)
  await stored
})

test.each([
  ['somebody else', 7, 8, false],
  ['the same user', 7, 7, true],
  ['a guest', undefined, 8, true],
])(
  'a file that is uploaded while %s signs in has a key for its sender only',
  async (_case, sender, next, isTheirs) => {
    onTestFinished(() => UserCenter.logout())
    const signIn = (userId?: number) => userId && UserCenter.didLogin({ userId }, `token ${userId}`)
    signIn(sender)
    const uploads = new Uploads(server(given), undefined, async (_credentials, items) => {
      UserCenter.logout({ isExpired: true })
      signIn(next)
      return items.map(({ objectKey }) => ({ objectKey, result: '1' }))
    })
    const isStored = uploads.storeFile('/me.png').then(Boolean, () => false)
    expect(await isStored).toBe(isTheirs)
  },
)
