/**
 * Every key under which the app stores something, grouped by owner. `<>` marks the variable part of a key; if that
 * contains `user`, the value belongs to this user alone. A key that isn't listed doesn't compile.
 */
export const storedKeys = {
  /** Belongs to the phone. Stays when a user signs out. */
  phone: {
    user_info_cache_key3: 'session token and record of the signed-in user; emptied when they sign out',
    login_plan_Channel: 'campaign that opened a screen, until the next login',
    link_after_restart: 'link that waits for a login, until the app has started again',

    app_service_key: 'chosen service region',
    app_service_temp_key: 'service region of an earlier version; only read',
    app_language_key: 'language',
    app_timezone_key: 'chosen time zone',
    servers_clock_ahead: "milliseconds between the phone's clock and the servers'",

    'i18n_cache_v2:index': "languages of which the servers' texts are stored",
    'i18n_cache_v2:lang:<language>': "the servers' texts",
    app_languageInfo_key: 'translations of an earlier version; only read',
    MOMENT_SETTING_MOMENT_TYPES: 'names and pictures of the kinds of moments',

    tolvi_virtual_device_client_id_11: "this phone's id at the chat server; iPhones have it in the keychain",
    tolvi_whisper_language: 'language of speech recognition; only read',
    tolvi_home_keyboard_display: 'what the home screen shows above the keyboard',
    interaction_haptic_mode_v1: 'strength of vibrations',
    NOTIFICATION_STATUS: 'whether recommendations may be personal',

    'android.permission.<name>': 'refused once: the app no longer asks',
    lastPushPermissionModalDate: 'day on which a role last asked for notifications',
    chat_first_home_guide_completed: 'guide was seen',
    role_create_guide_alert_shown: 'guide was offered',
    tolvi_home_fan_group_guide_dismissed: 'invitation was dismissed',

    rollbackinfo: 'hash of the script package that failed to start',
    '@sorvik/production-analytics/<market>/v1/anonymous-id': 'id of this installation',
    '@sorvik/production-analytics/<market>/v1/policy': 'whether events may be collected, for a day',
    '@sorvik/test-analytics/anonymous-id/v1': 'the same id in test packages',
    CustomEnvCacheKey: 'servers of a debug build',
    batch_role_create_json_url: 'last address in the tool that creates many roles',
  },

  /**
   * Belongs to a user, but stays when they sign out: payments depend on it, or it only records what they have chosen,
   * done and seen.
   */
  returning: {
    'ingot_convert_intent_v1_<user>': 'exchange of ingots, until its outcome is known',
    unclear_orders_v1: 'orders for diamonds without an answer, for a day',
    unclear_withdrawals_v1: 'withdrawals of ingots without an answer, for a day',
    key_global_apple_open_orders_v1: "orders in Apple's shop, until they are paid or cancelled",
    key_global_apple_pending_reports_v1: 'receipts that the servers have yet to accept, for 30 days',
    key_global_apple_sk2_attempts_v1: 'how often each purchase was reported',
    key_global_apple_sk2_buyers_v1: 'who placed which order',
    '@sorvik/production-analytics/<market>/v1/queue': 'events that wait for the servers, 7 days at most',
    '@sorvik/test-analytics/queue/v1': 'the same in test packages',

    'pending_app_language_key:<server, user>': 'language, until the server knows it',
    'chatModel:selected:<user>': 'chosen chat model',
    'chatModel:unlimited:<user>': 'chat models that the chat pass included',
    'tolvi_enable_gyroscope_<user>': 'whether the scene follows the phone',
    'tolvi_last_active_role_<user>': 'role of the last chat',
    'moment_last_id_<user, role>': 'newest moment that was seen',
    'checkin_auto_popup_<user, day>': 'check-in board opened by itself that day',
    'outfit-interaction/tutorial/v1/<user>': 'tutorial was seen',
    'sorvik.discord.<user, campaign>': 'invitation was dismissed',
  },

  /** Belongs to a user. Removed when they sign out, or when another user signs in after their session has ended. */
  leaving: {
    'waiting_words_<user>': 'unsaved words of open forms, for 28 days',
    chat_photo_break: 'draft of the chat, until the app has started again',
    sent_code: 'where a code was sent to sign in, until the app has started again',
    last_picture_purpose: 'what the last picture was taken for',
    CHARACTER_SEARCH_HISTORY_KEY: 'searches',
    'SQUARE_CACHE_KEY_<sort, language>': 'first roles of the square, and for whom they were listed',
    'home_scene_push_v1:<market, server, user, role>': 'last scenes, and the list of roles',
    'chat_reply_suggestions_v1:<user, role>': 'suggested replies, until one is given',
    'tolvi_local_asr_hotwords_<role>': 'names and words for speech recognition',
    'chat_video_gesture_v1_<role, orientation>': 'zoom and place of a role',
    'chat_cg_gesture_<role, orientation>': 'zoom and place of a cut-scene',
    'MOMENT_SETTING_SELECTED_TYPE_<user, role>': 'chosen kind of moments',
    '@sorvik/outfit/reactions/v1/<user, role, outfit, slot>': 'touches since the last rare reaction',
  },

  /** Only written by earlier versions. Removed after the app has started. */
  former: {
    CACHE_DEVICES_DATA: 'badges',
    CACHE_DEVICES_SEL_ID: 'selected badge',
    key_has_bind_device: 'whether there is a badge',
    key_toy_index: 'selected badge',
    key_first_sight_square: 'square was seen',
  },
} as const

type Names = { [Group in keyof typeof storedKeys]: keyof (typeof storedKeys)[Group] }[keyof typeof storedKeys]
type KeyOf<Name> = Name extends `${infer Beginning}<${string}` ? `${Beginning}${string}` : Name

export type StoredKey = KeyOf<Names>

/** Whether a stored value is removed when this user signs out. */
export const leavesWith = (userId: string, key: string): boolean =>
  Object.keys(storedKeys.leaving).some(name => {
    const [beginning = '', varying] = name.split('<')
    if (varying === undefined) return key === name
    // Compares whole ids: user 7 isn't user 17.
    const isTheirs =
      userId !== '' &&
      key
        .slice(beginning.length)
        .split(/[^a-z\d]+/i)
        .includes(userId)
    return key.startsWith(beginning) && (isTheirs || !varying.includes('user'))
  })
