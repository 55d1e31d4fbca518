import { beforeEach, expect, test, vi } from 'vitest'
import { BaseConfig } from '../../config/BaseConfig'
import { createLog } from '../../core/log'
import { files } from '../../native/files/files'
import { Refusal } from '../requests/ApiResponse'
import { DayLog, logBasename } from './ChatLog'

const FOLDER = `${files.documents}/chat_logs`

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, 9, 23, 59, 58, 7) })
  for (const level of ['info', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => {})
})

const { appVersion, nativeVersion } = BaseConfig
const names = async () => (await files.list(FOLDER)).map(({ name }) => name)

test('the app’s lines stand in the file of the day, in order; older files go', async () => {
  await files.write(`${FOLDER}/chat_2027-01-08.log`, 'old')
  await files.write(`${FOLDER}/other.txt`, 'old')
  const log = createLog('ChatVM')
  const day = new DayLog(files)
  void day.prepare()
  log.info('ready', { roles: 2 })
  const cyclic: Record<string, unknown> = {}
  cyclic.self = cyclic
  log.warn('odd', cyclic)
  log.error('lost', { error: Object.assign(new Error('gone'), { stack: 'Error: gone\n  at x' }) })
  const refusal = new Refusal({ code: 9, message: 'Code sent to 13800001111' })
  log.warn('refused', { error: refusal })
  log.warn('told', { error: Object.assign(new Error('', { cause: refusal }), { stack: 'Error: not saved' }) })
  const path = await day.prepare()
  expect(await names()).toEqual(['chat_2027-01-09.log'])
  expect(await files.readText(path!)).toBe(
    `Version ${appVersion}, host ${nativeVersion}, ios 18.0, global\n` +
      '[2027-01-09 23:59:58.007] [INFO] [ChatVM] ready {"roles":2}\n' +
      '[2027-01-09 23:59:58.007] [WARN] [ChatVM] odd self\n' +
      '[2027-01-09 23:59:58.007] [ERROR] [ChatVM] lost {"error":"Error: gone\\n  at x"}\n' +
      '[2027-01-09 23:59:58.007] [WARN] [ChatVM] refused {"error":"Refusal 9"}\n' +
      '[2027-01-09 23:59:58.007] [WARN] [ChatVM] told {"error":["Error: not saved","Refusal 9"]}\n',
  )
  vi.advanceTimersByTime(2000)
  log.info('a new day')
  await day.prepare()
  expect(await names()).toEqual(['chat_2027-01-10.log'])
  expect(await files.readText(`${FOLDER}/chat_2027-01-10.log`)).toMatch(/^Version .*\n.* a new day\n$/)
})

test('a disk that fails holds nobody up, and the log goes on when it works again', async () => {
  const disk = { ...files, documents: '/broken' }
  const day = new DayLog(disk)
  const broken = vi.spyOn(disk, 'append').mockRejectedValue(new Error('full'))
  expect(await day.prepare()).toBeUndefined()
  await expect(day.exportTodayLog()).rejects.toThrow('日志文件不存在')
  broken.mockRestore()
  expect(await day.prepare()).toContain('chat_2027-01-09.log')
})

test.each([
  [' /var/a b/clip.mp4?x=1 ', 'clip.mp4'],
  ['https://h/a/b.png?sign=SECRET/x', 'b.png'],
  ['name', 'name'],
  ['', ''],
])('of "%s" a log line tells "%s"', (path, name) => expect(logBasename(path)).toBe(name))
