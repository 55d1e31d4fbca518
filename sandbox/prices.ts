/** What everything costs in the sandbox: in diamonds, where nothing else is said. */
export const prices = {
  /** Unlocking a role that has no price of its own. */
  role: 120,
  /** Who lives in the square: they take turns. */
  neighbours: [60, 80, 100, 120],
  /** The picture that a role offers of itself. */
  photos: { fox: 20, robot: 12, owl: 18, cat: 15, dragon: 10, girl: 30 },

  /** A film that is ordered of a role, for 5 seconds: alone, or with somebody beside it. */
  selfie: 10,
  groupPhoto: 15,
  /** A short drama, for a minute. */
  drama: 60,
  /** A moment that gets pictures, or a film of 5 seconds. */
  moment: { picture: 10, film: 20 },

  /** By their numbers in the shop. */
  props: {
    41: 20, // 50 conversations
    42: 90, // 300 conversations
    61: 60, // 10 pictures for moments
    62: 160, // 60 seconds of film for moments
    67: 30, // a role that posts by itself, for a month
    501: 60, // a month with the lighter chat models
    502: 120, // a month with all of them
  },
  /** A round with a chat model, for whoever has no pass. */
  models: { ember: 0, lantern: 1, aurora: 3 },

  /** A voice of one’s own, in high fidelity. */
  voice: 50,
  /** Making a role, by the names that the app has for its steps. */
  making: {
    first_quick_character: 60,
    nonfirst_quick_character: 120,
    costume_creation: 30,
    second_cg_video: 60,
    zero_cg_video: 0,
    generate_dialogue_art: 10,
    regenerate_dialogue_art: 10,
    generate_concept_art: 10,
    regenerate_concept_art: 10,
    generate_portrait: 10,
    regenerate_portrait: 15,
    generate_avatar: 5,
    regenerate_avatar: 8,
    generate_details: 15,
  } as Record<string, number>,

  /** What people get: when they sign up, for each side of an invitation, and on each of the first seven days. */
  gifts: { welcome: 200, invitation: 60, checkIn: [100, 20, 20, 20, 20, 20, 200] },

  /** The badge, in yuan. */
  badge: 198,
  /** Packages of diamonds: id, diamonds, and what they cost. */
  packages: {
    /** In yuan. */
    china: [
      [11, 60, 6],
      [12, 300, 30],
      [13, 680, 68],
      [14, 1280, 128],
    ],
    currencies: ['USD', 'AUD', 'CAD', 'EUR', 'JPY', 'KRW', 'HKD', 'SGD'],
    /** In cents, in yen and won as they are. */
    global: [
      [21, 100, 99, 149, 139, 99, 150, 1500, 800, 148],
      [22, 550, 499, 799, 699, 499, 800, 7500, 3800, 698],
      [23, 1150, 999, 1499, 1399, 999, 1500, 15_000, 7800, 1398],
      [24, 2400, 1999, 2999, 2799, 1999, 3000, 30_000, 15_800, 2798],
      [25, 6200, 4999, 7999, 6999, 4999, 8000, 75_000, 38_800, 6998],
      [26, 12_800, 9999, 15_999, 13_999, 9999, 15_000, 149_000, 78_800, 13_998],
    ],
  },
} as const
