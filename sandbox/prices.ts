/** All prices in the sandbox, in diamonds unless another currency is named. */
export const prices = {
  /** Unlocking a role without a price of its own. */
  role: 120,
  /** Unlocking one of the square's roles; they take these prices in turn. */
  neighbours: [60, 80, 100, 120],
  /** Photos that roles offer. */
  photos: { fox: 20, robot: 12, owl: 18, cat: 15, dragon: 10, girl: 30 },

  /** Films of 5 seconds: the role alone, or with the user. */
  selfie: 10,
  groupPhoto: 15,
  /** Short drama, per minute. */
  drama: 60,
  /** Adding pictures to a moment, or a film of 5 seconds. */
  moment: { picture: 10, film: 20 },

  /** By prop id. */
  props: {
    41: 20, // 50 conversations
    42: 90, // 300 conversations
    61: 60, // 10 pictures for moments
    62: 160, // 60 seconds of film for moments
    67: 30, // a month of daily moments by a role
    501: 60, // a month with the lighter chat models
    502: 120, // a month with all chat models
  },
  /** A round with a chat model, without a pass. */
  models: { ember: 0, lantern: 1, aurora: 3 },

  /** Cloning a voice in high quality. */
  voice: 50,
  /** Creating a role, by the API's names for the steps. */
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

  /** Free diamonds: for signing up, for both sides of an invitation, and for the daily reward of seven days. */
  gifts: { welcome: 200, invitation: 60, checkIn: [100, 20, 20, 20, 20, 20, 200] },

  /** The badge (the device), in yuan. */
  badge: 198,
  /** Packages of diamonds: id, diamonds, prices. */
  packages: {
    /** In yuan. */
    china: [
      [11, 60, 6],
      [12, 300, 30],
      [13, 680, 68],
      [14, 1280, 128],
    ],
    currencies: ['USD', 'AUD', 'CAD', 'EUR', 'JPY', 'KRW', 'HKD', 'SGD'],
    /** In the smallest unit: cents, or whole yen and won; in the order of `currencies`. */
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
