/**
 * How a neighbour is made from an existing figure: other colours, another background. Turns are hue rotations in
 * degrees.
 */
export interface Look {
  /** Media folder of the drawing and clips. */
  figure: string
  turn: number
  /** Hue rotation for brown hair. */
  hair?: number
  /** Media folder of the background. */
  place: string
  placeTurn?: number
  /** How far the background is lifted towards white, from 0 to 1. The role's colour becomes light, too. */
  lift?: number
}

const look = (
  figure: string,
  turn: number,
  place: string,
  placeTurn = 0,
  more: Partial<Look> = {},
): Look => ({
  figure,
  turn,
  place,
  placeTurn,
  ...more,
})

const [WOMAN, MAN, SPIRIT] = ['woman/outfit-1', 'man/outfit-1', 'spirit/outfit-1']
const [GIRL, ROSE] = ['girl/outfit-1', 'girl/outfit-2']
const [FOX, WINE_FOX] = ['fox/outfit-1', 'fox/outfit-2']
const [ROBOT, HAT_ROBOT] = ['robot/outfit-1', 'robot/outfit-2']
const [OWL, CAP_OWL] = ['owl/outfit-1', 'owl/outfit-2']
const [CAT, CAP_CAT] = ['cat/outfit-1', 'cat/outfit-2']
const [DRAGON, BLUE_DRAGON] = ['dragon/outfit-1', 'dragon/outfit-2']

export const LOOKS = {
  rowan: look(MAN, 120, OWL),
  ashby: look(WINE_FOX, 210, WOMAN, 40),
  sable: look(CAP_OWL, 150, MAN),
  hollis: look(ROBOT, 120, CAP_OWL, 60),
  wren: look(WOMAN, -110, CAP_CAT, 30, { hair: -20 }),
  bram: look(BLUE_DRAGON, 120, ROBOT),
  ione: look(SPIRIT, 90, FOX),
  mika: look(CAP_CAT, 180, CAT, -60),
  tilda: look(ROSE, 100, HAT_ROBOT, 40),
  orson: look(OWL, -100, DRAGON),
  pim: look(HAT_ROBOT, 90, GIRL),
  juno: look(WOMAN, 90, DRAGON, 200, { hair: 230 }),
  ferris: look(FOX, 90, SPIRIT),
  cleo: look(CAT, 200, WOMAN),
  anders: look(MAN, -60, FOX, -60),
  sunna: look(GIRL, 130, BLUE_DRAGON),
  kes: look(FOX, -60, CAT),
  marlo: look(MAN, 180, CAP_CAT),
  nadia: look(WOMAN, 160, ROSE, 0, { hair: 30 }),
  otto: look(ROBOT, -120, CAT, 60),
  tamsin: look(CAP_CAT, 120, SPIRIT, 60),
  zuri: look(GIRL, -120, ROSE, 60),
  ember: look(DRAGON, 60, ROSE),
  noor: look(ROSE, -120, GIRL, 60),
  elias: look(MAN, 0, GIRL, -60),
  linnea: look(SPIRIT, -80, HAT_ROBOT),
  quill: look(CAP_OWL, -60, CAP_CAT, -40),
  odette: look(WOMAN, 40, OWL, 60, { hair: -40 }),
  barnaby: look(OWL, 60, WOMAN, -40),
  sora: look(ROSE, 180, SPIRIT, -60),
  finch: look(WINE_FOX, 60, OWL, -60),
  ivo: look(MAN, -130, DRAGON, 60),
  murmur: look(SPIRIT, 170, GIRL, 120),
  pixel: look(HAT_ROBOT, 200, MAN, 60),
  tabitha: look(CAT, 60, OWL, 120),
  garnet: look(DRAGON, -70, FOX, 120),
  basil: look(BLUE_DRAGON, 90, DRAGON, 40),
  mochi: look(CAP_CAT, 60, BLUE_DRAGON, 60),
  saffron: look(FOX, 30, DRAGON, -40),
  bruno: look(MAN, 60, BLUE_DRAGON, -60),
  hana: look(WOMAN, -60, DRAGON, 120, { hair: 180 }),
  toast: look(ROBOT, 60, DRAGON, 90),
  olive: look(SPIRIT, -40, FOX, 60),
  clove: look(CAP_OWL, 60, DRAGON, 160),
  lyra: look(GIRL, 60, MAN, 120),
  dex: look(HAT_ROBOT, -60, WOMAN, 120),
  viola: look(WOMAN, 0, GIRL, 160, { hair: 280 }),
  cass: look(MAN, 90, WOMAN, -80),
  tempo: look(WINE_FOX, -90, ROSE, 120),
  minou: look(CAT, 120, GIRL, -90),
  fern: look(SPIRIT, 0, HAT_ROBOT, -40),
  willow: look(WOMAN, -140, ROBOT, 30, { hair: 60 }),
  patch: look(ROBOT, 180, SPIRIT, 90),
  sage: look(OWL, 140, FOX, 30),
  selene: look(ROSE, 60, CAP_CAT, 90),
  nimbus: look(BLUE_DRAGON, 200, GIRL, 30),
  // The only bright one: shows whether words can be read over any picture.
  alba: look(WOMAN, 0, CAP_CAT, 0, { lift: 0.94 }),
} satisfies Record<string, Look>
