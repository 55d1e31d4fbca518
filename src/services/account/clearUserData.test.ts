import { afterEach, expect, test, vi } from 'vitest'
import { files } from '../../native/files/files'
import { storage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'
import { clearUserData } from './clearUserData'
import { LoginCoordinator } from './LoginCoordinator'
import { UserCenter } from './UserCenter'

const MIA = '10000007'
const TOM = '10000008'

// Released versions have stored values under these keys: don't rename them.

/** Deleted when Mia signs out. */
const HERS: StoredKey[] = [
  `chat_reply_suggestions_v1:["${MIA}","1001"]`,
  `home_scene_push_v1:["global","https://a.example","user:${MIA}"]`,
  `home_scene_push_v1:["global","https://a.example","user:${MIA}"]:role:1001`,
  'chat_video_gesture_v1_1001',
  'chat_video_gesture_v1_1001_land',
  'chat_cg_gesture_1001',
  `waiting_words_${MIA}`,
  `MOMENT_SETTING_SELECTED_TYPE_${MIA}_1001`,
  `@sorvik/outfit/reactions/v1/["${MIA}","1001","C1001","1","head"]`,
  'tolvi_local_asr_hotwords_1001',
  'SQUARE_CACHE_KEY_recommend_en-US',
  'SQUARE_CACHE_KEY_recommend_en-US_FOR',
  'CHARACTER_SEARCH_HISTORY_KEY',
  'chat_photo_break',
  'sent_code',
  'last_picture_purpose',
  'key_has_bind_device',
  'CACHE_DEVICES_DATA',
]

/** Kept: Mia's settings, and which hints were shown to her. */
const CHOICES: StoredKey[] = [
  `pending_app_language_key:https://a.example:${MIA}`,
  `chatModel:selected:${MIA}`,
  `checkin_auto_popup_${MIA}_2026-01-05`,
  `moment_last_id_${MIA}_1001`,
  `tolvi_last_active_role_${MIA}`,
  `sorvik.discord.${MIA}:spring`,
  `outfit-interaction/tutorial/v1/${MIA}`,
  `tolvi_enable_gyroscope_${MIA}`,
]

/** Kept: unfinished payments. */
const MONEY: StoredKey[] = [
  `ingot_convert_intent_v1_${MIA}`,
  'key_global_apple_pending_reports_v1',
  'key_global_apple_sk2_attempts_v1',
  'key_global_apple_open_orders_v1',
  'key_global_apple_sk2_buyers_v1',
  'unclear_orders_v1',
  'unclear_withdrawals_v1',
]

/** Kept: values of the phone and of other users. */
const OTHERS: StoredKey[] = [
  'app_service_key',
  'app_service_temp_key',
  'CustomEnvCacheKey',
  'servers_clock_ahead',
  'app_language_key',
  'app_timezone_key',
  'app_languageInfo_key',
  'i18n_cache_v2:index',
  'i18n_cache_v2:lang:en-US',
  'android.permission.CAMERA',
  'lastPushPermissionModalDate',
  'tolvi_whisper_language',
  'rollbackinfo',
  '@sorvik/production-analytics/global/v1/anonymous-id',
  '@sorvik/production-analytics/global/v1/queue',
  '@sorvik/production-analytics/global/v1/policy',
  'batch_role_create_json_url',
  'tolvi_virtual_device_client_id_11',
  'tolvi_home_keyboard_display',
  'chat_first_home_guide_completed',
  'interaction_haptic_mode_v1',
  'tolvi_home_fan_group_guide_dismissed',
  'role_create_guide_alert_shown',
  'NOTIFICATION_STATUS',
  'MOMENT_SETTING_MOMENT_TYPES',
  `MOMENT_SETTING_SELECTED_TYPE_${TOM}_1001`,
  `home_scene_push_v1:["global","https://a.example","user:${TOM}"]:role:1001`,
  'home_scene_push_v1:["global","https://a.example","guest"]',
  `ingot_convert_intent_v1_${TOM}`,
  `MOMENT_SETTING_SELECTED_TYPE_1${MIA}_1001`,
]

const { caches, documents } = files
const MEDIA = [
  `${caches}/chat_assets/abc.mp4`,
  `${caches}/role_avatar_cache/avatar_1.webp`,
  `${caches}/chat_photo_1.jpg`,
  `${caches}/preview_video_1.mp4`,
  `${caches}/1767603600000.png`,
  `${caches}/outfit-interaction-events.json`,
  `${documents}/record.wav`,
  `${documents}/extracted-audio.m4a`,
]
/** What the user saved to the gallery, and the app's own code. */
const KEPT = ['/shared/1767603600001.png', `${documents}/main.jsbundle`]

afterEach(async () => {
  if (UserCenter.isLogin()) UserCenter.logout()
  // Who has signed out is forgotten once more after a second: not during the next test.
  await new Promise(resolve => setTimeout(resolve, 1100))
})

test.each([
  ['who signs out, or deletes the account,', () => UserCenter.logout()],
  [
    'who somebody else takes over from',
    () => LoginCoordinator.onLoginSuccess({ userId: TOM, token: 'token of Tom' }),
  ],
])('%s leaves nothing behind but choices, and what money hangs on', async (_case, leave) => {
  vi.spyOn(files, 'shared', 'get').mockReturnValue('/shared')
  UserCenter.didLogin({ userId: MIA, mobile: '+8613812345678' }, 'token of Mia')
  await storage.multiSet([...HERS, ...CHOICES, ...MONEY, ...OTHERS].map(key => [key, '1']))
  for (const path of [...MEDIA, ...KEPT]) await files.write(path, '1')
  leave()
  // A closing screen stores a value after the first deletion.
  setTimeout(() => storage.setItem('chat_cg_gesture_1002', '1'), 100)
  await vi.waitFor(async () => {
    const keys = await storage.getAllKeys()
    expect(HERS.filter(key => keys.includes(key))).toEqual([])
    expect(await storage.getItem('user_info_cache_key3')).not.toMatch(/Mia|138/)
    expect((await Promise.all(MEDIA.map(files.stat))).filter(Boolean)).toEqual([])
  })
  await new Promise(resolve => setTimeout(resolve, 200))
  await vi.waitFor(async () => expect(await storage.getItem('chat_cg_gesture_1002')).toBeNull(), 3000)
  const keys = await storage.getAllKeys()
  expect([...CHOICES, ...MONEY, ...OTHERS].filter(key => !keys.includes(key))).toEqual([])
  expect((await Promise.all(KEPT.map(files.stat))).every(Boolean)).toBe(true)
})

test('a photo that a guest has put beside their words stays theirs when they sign in after somebody else', async () => {
  UserCenter.didLogin({ userId: MIA }, 'token of Mia')
  await files.write(`${caches}/hers.jpg`, '1')
  UserCenter.logout({ isExpired: true })
  await new Promise(resolve => setTimeout(resolve, 5))
  await files.write(`${caches}/his.jpg`, '1')
  UserCenter.didLogin({ userId: TOM }, 'token of Tom')
  await vi.waitFor(async () => expect(await files.stat(`${caches}/hers.jpg`)).toBeUndefined())
  expect(await files.stat(`${caches}/his.jpg`)).toBeDefined()
})

test.each(['1', '2', '11'])(
  'the phone keeps what is its own, and receipts, when user %s signs out',
  async id => {
    const own: StoredKey[] = [
      ...MONEY,
      'tolvi_virtual_device_client_id_11',
      'i18n_cache_v2:index',
      'interaction_haptic_mode_v1',
    ]
    const theirs = `MOMENT_SETTING_SELECTED_TYPE_${id}_1001` as const
    await storage.multiSet([...own, theirs].map(key => [key, '1']))
    await clearUserData(id)
    const keys = await storage.getAllKeys()
    expect(own.filter(key => !keys.includes(key))).toEqual([])
    expect(keys).not.toContain(theirs)
  },
)
